import type { QvStruct } from '../QvStruct';

/** Sets the fields that the contents name, also those of records inside the record. */
export function fillRecord<Made extends QvStruct>(record: Made, contents: object): Made {
  for (const [name, content] of Object.entries(contents)) {
    const field = record.layout.fields.find((field) => field.name === name);
    if (!field) throw new Error(`${record.layout.name} has no field ${name}`);
    field.put(record.fieldValues, content);
  }
  return record;
}
