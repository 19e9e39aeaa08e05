import { maskSecrets } from '@/records/secrets';
import { mirvo } from '../head/mirvo';
import { parseXMLToObject } from '../util/xml';

/** The forms of a configuration text. */
export const CONFIG_PARSE_TYPE = { line: 0, section: 1, xml: 2, json: 3 } as const;
export type ConfigParseType = (typeof CONFIG_PARSE_TYPE)[keyof typeof CONFIG_PARSE_TYPE];

const comment = /^\s*[;#]/;
const parameter = /^\s*([\w.-]+)\s*=\s*(.*?)\s*$/;
const section = /^\s*\[\s*(.*)\]\s*$/;

function linesOf(text: string): string[] {
  return text.split(/\r\n|\r|\n/).filter((line) => !comment.test(line));
}

/** Lines of fields with white space between them. */
export function parseLineConfig(text: string): { data: string[][] } {
  const lines = linesOf(text).filter((line) => line !== '');
  return { data: lines.map((line) => line.split(/\s+/)) };
}

/** Parameters by name; those of a section under the section's name. An empty line ends a section. */
export type SectionConfig = { [name: string]: string | { [name: string]: string } };

export function parseSectionConfig(text: string): SectionConfig {
  // Without a prototype, any name is just a name.
  const config: SectionConfig = Object.create(null);
  let current = config;
  for (const line of linesOf(text)) {
    const [, name, value = ''] = parameter.exec(line) ?? [];
    const sectionName = section.exec(line)?.[1];
    if (name) current[name] = value;
    else if (sectionName) current = config[sectionName] = Object.create(null);
    else if (line === '') current = config;
  }
  return config;
}

/** The content of a configuration text; nothing, and a log line, when it cannot be read. */
export function safeParseByConfigType(type: ConfigParseType, text: string): unknown {
  try {
    if (type === CONFIG_PARSE_TYPE.line) return parseLineConfig(text);
    if (type === CONFIG_PARSE_TYPE.section) return parseSectionConfig(text);
    if (type === CONFIG_PARSE_TYPE.xml) return parseXMLToObject(text);
    return JSON.parse(text);
  } catch {
    mirvo.logger.error(`fail to parse config type ${type} content:\n${maskSecrets(text)}`);
  }
}
