import { isNumberType, type NumberType, XERL_DATA_TYPE } from './dataTypes';

type Kinds = typeof XERL_DATA_TYPE;
type NumberKind = { [Kind in keyof Kinds]: Kinds[Kind] extends NumberType ? Kind : never }[keyof Kinds];

/**
 * A reader and a writer for each kind of number: `qvGetInt16(offset)` gives the number,
 * `qvSetInt16(offset, value)` the position after it.
 */
type NumberAccess = {
  [Kind in NumberKind as `qvGet${Capitalize<Kind>}`]: (offset: number) => number;
} & {
  [Kind in NumberKind as `qvSet${Capitalize<Kind>}`]: (offset: number, value: number) => number;
};

/** What the class that inherits them must have. */
interface AccessByType {
  getValueByDataType(type: NumberType, offset: number): number;
  setValueByDataType(type: NumberType, offset: number, value: number): number;
}

class Base {}
for (const [kind, type] of Object.entries(XERL_DATA_TYPE)) {
  if (!isNumberType(type)) continue;
  const name = kind.charAt(0).toUpperCase() + kind.slice(1);
  Object.assign(Base.prototype, {
    [`qvGet${name}`](this: AccessByType, offset: number) {
      return this.getValueByDataType(type, offset);
    },
    [`qvSet${name}`](this: AccessByType, offset: number, value: number) {
      return this.setValueByDataType(type, offset, value);
    },
  });
}

export const NumberAccess = Base as new () => NumberAccess;
