// A help for writing requests: from a record with sample values, the statements that fill one like it.
import { TBUF_STR_SOURCE_TYPE_DESC, XERL_DATA_TYPE_DESC } from './dataTypes';
import type { Field, Values } from './fields/Field';
import { ListField } from './fields/ListField';
import { NumberField } from './fields/NumberField';
import { NumberList } from './fields/NumberList';
import { RecordList } from './fields/RecordList';
import { StringField, TextField } from './fields/TextField';
import { QvStruct } from './QvStruct';
import { Union } from './unions/Union';
import { xerlDataGameSO } from './unions/xerlDataGameSO';
import { xerlDataTLV } from './unions/xerlDataTLV';
import { xerlDataUnion } from './unions/xerlDataUnion';

/**
 * Says which fields take their value from an attribute of an object, such as the player.
 * For who writes requests; no part of the game.
 */
export class XerlSuggestPatterns {
  readonly #attributes = new Map<RegExp, string>();

  constructor(readonly name: string) {}

  makePattern(expression: string, attribute: string, caseSensitive = false): this {
    this.#attributes.set(new RegExp(expression, caseSensitive ? '' : 'i'), attribute);
    return this;
  }

  /** The attribute for the first pattern that is found in the field's name. */
  matchFieled(fieldName: string): string | undefined {
    for (const [pattern, attribute] of this.#attributes) {
      if (pattern.test(fieldName)) return `${this.name}.${attribute}`;
    }
    return undefined;
  }
}

/** The player's own attributes. */
export class XerlPlayerPatterns extends XerlSuggestPatterns {
  constructor(name = 'player') {
    super(name);
    this.makePattern('uin', 'uin')
      .makePattern('gameid|appid', 'gameid')
      .makePattern('clienttype', 'clienttype')
      .makePattern('accounttype|acctype', 'accounttype')
      .makePattern('openid', 'openid')
      .makePattern('openkey|accesstoken', 'accesstoken')
      .makePattern('pfkey', 'pfkey')
      .makePattern('pf', 'pf')
      .makePattern('paytoken', 'paytoken');
  }
}

const playerPatterns = new XerlPlayerPatterns();

export function getPlayerPatterns(): XerlPlayerPatterns {
  return playerPatterns;
}

export interface SuggestOptions {
  patterns?: XerlSuggestPatterns;
  /** Without comments, and without the fields that are written from others. */
  brief?: boolean;
}

/** The statements that fill a record, which they call `target`. */
export function toAssignSuggest(record: QvStruct, target = 'msg', options: SuggestOptions = {}): string {
  const { layout, fieldValues: values } = record;
  const suggestions = layout.fields.map((field) => suggestField(field, values, target, options));
  return suggestions
    .filter((suggestion) => suggestion !== '')
    .map((suggestion) => `${suggestion}\n`)
    .join('');
}

function suggestField(field: Field, values: Values, target: string, options: SuggestOptions): string {
  const member = `${target}.${field.name}`;
  const assign = (value: string) =>
    `${member}.tvalue = ${options.patterns?.matchFieled(field.name) ?? (field.isSecret ? "'***'" : value)};`;
  const remark = (text: string) => (options.brief ? '' : ` // ${text}`);

  if (field instanceof NumberField) {
    const statement = assign(String(values[field.index]));
    const kind = XERL_DATA_TYPE_DESC[field.type];
    if (field.referring.length === 0) return statement + remark(kind);
    return options.brief ? '' : `// ${statement} // ${kind} Referred Field **Do Not Assign**`;
  }
  if (field instanceof TextField) {
    const kind = field instanceof StringField ? 'STRING' : 'STRBUF';
    const statement = assign(JSON.stringify(field.text(values)));
    return statement + remark(`${kind},len ${field.counter},${TBUF_STR_SOURCE_TYPE_DESC[field.encoding]}`);
  }
  if (field instanceof ListField) {
    const sizes = `[${field.list(values).length}/${field.most}], len ${field.counter}`;
    if (field instanceof RecordList) return suggestRecords(field, values, member, sizes, options);
    const items = Array.from(field.list(values), (item) => JSON.stringify(item));
    const kind = field instanceof NumberList ? XERL_DATA_TYPE_DESC[field.itemType] : 'STRING';
    return `${member}.tvalue = [${items}];${remark(kind + sizes)}`;
  }
  const part = field.view(values);
  if (part instanceof QvStruct) return toAssignSuggest(part, member, options).trimEnd();
  return part instanceof Union ? suggestMember(part, member, options) : '';
}

function suggestRecords(
  field: RecordList,
  values: Values,
  member: string,
  sizes: string,
  options: SuggestOptions,
): string {
  const name = field.createXerlElement().layout.name;
  const records = field.list(values).map((record, i) => {
    const node = `xerlNode${i}`;
    return `\nconst ${node} = ${member}.createXerlElement();\n${toAssignSuggest(record, node, options)}`;
  });
  return `// ${name}${sizes}${records.join('')}`;
}

function suggestMember(union: Union, member: string, options: SuggestOptions): string {
  const record: unknown = union.tvalue;
  if (!(record instanceof QvStruct)) return '';
  const { local, kind } = describe(union);
  const select = union instanceof xerlDataUnion ? 'setSelectedTypeXerl' : 'getSelectedTypeXerl';
  const statement = `const ${local} = ${member}.${select}(${union.getSubtype()});`;
  const remark = kind && !options.brief ? ` // ${kind}` : '';
  return `${statement}${remark}\n${toAssignSuggest(record, local, options)}`.trimEnd();
}

/** What the statements call the member of a union, and what they say of the union. */
function describe(union: Union): { local: string; kind?: string } {
  if (!(union instanceof xerlDataUnion)) return { local: 'unionXerl' };
  const type = `type ReferLen ${union.typeWidth}`;
  if (union instanceof xerlDataTLV) {
    return { local: 'tlvXerl', kind: `xerlDataTLV, ${type} len ReferLen ${union.lengthWidth}` };
  }
  if (union instanceof xerlDataGameSO) return { local: 'soXerl', kind: `xerlDataGameSO, ${type}` };
  return { local: 'unionXerl', kind: `xerlUnion, ${type}` };
}
