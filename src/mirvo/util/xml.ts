import { parse, type TNode } from 'txml/txml';
import { mirvo } from '../head/mirvo';

/** The text of an element, or its parts by name when it has attributes or elements inside. */
export type XmlObject = string | { [part: string]: XmlObject | XmlObject[] };

/**
 * The tree of an XML text. An attribute `id` is called `_id`, text beside other parts `__text`;
 * elements of one name make a list.
 */
export function parseXMLToObject(xml: string): XmlObject | undefined {
  try {
    const options = { decodeEntities: true, skipXmlDeclaration: true, selfClosingTags: [] };
    return read({ tagName: '', attributes: {}, children: parse(xml, options) as TNode['children'] });
  } catch (error) {
    mirvo.logger.error(`error when parse xml to object err: ${error}`);
    return undefined;
  }
}

function read({ attributes, children }: TNode): XmlObject {
  // Without a prototype, any name is just a name.
  const parts: Record<string, XmlObject | XmlObject[]> = Object.create(null);
  let text = '';
  for (const [name, value] of Object.entries(attributes)) parts[`_${name}`] = value ?? '';
  for (const child of children) {
    if (typeof child === 'string') text += child;
    else {
      const earlier = parts[child.tagName];
      parts[child.tagName] = earlier === undefined ? read(child) : [earlier, read(child)].flat();
    }
  }
  if (Object.keys(parts).length === 0) return text;
  return text ? Object.assign(parts, { __text: text }) : parts;
}
