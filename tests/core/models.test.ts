import { expect, test } from 'vitest';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';

class PurseModel extends DataModelBase {
  static made = 0;
  readonly number = ++PurseModel.made;
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    PurseModel: PurseModel;
  }
}
DataModelManager.register('PurseModel', PurseModel);

test('a model is made once, on its first request, until it is destroyed', () => {
  expect(PurseModel.made).toBe(0);
  const model = DataModelManager.getModel('PurseModel');
  expect(DataModelManager.getModel('PurseModel')).toBe(model);
  DataModelManager.destroyModel('PurseModel');
  expect(DataModelManager.getModel('PurseModel').number).toBe(2);
  expect(DataModelManager.getModel('ShareData')).toBeUndefined();
});

test("an attribute's subscribers hear their own model only, with the values", () => {
  const [one, other] = [new PurseModel(), new PurseModel()];
  const heard: unknown[] = [];
  const note = (model: PurseModel, values: unknown[]) => heard.push([model.number, ...values]);
  one.on('Coins', note);
  const second = one.on('Coins', note);
  other.on('Coins', note);
  one.off(second);
  one.emit('Coins', 3, 4);
  one.off('Coins');
  one.emit('Coins', 5);
  other.emit('Coins', 6);
  expect(heard).toEqual([
    [one.number, 3, 4],
    [other.number, 6],
  ]);
});
