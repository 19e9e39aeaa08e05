/** Names of fields that open a player's account to whoever reads them. */
const names = 'open_?key|access_?token|pay_?token|pf_?key|skey|ticket|passwd';
const secretName = new RegExp(names, 'i');

/** `name=value`, `name: value`, `"name":"value"`, and the latter inside another JSON text. */
const secretMember = new RegExp(
  String.raw`((?:${names})\w*\\?["']?\s*[:=]\s*)` +
    String.raw`(\\"(?:[^"\\]|\\[^"])*(?:\\")?|"(?:[^"\\]|\\.)*"?|'[^']*'?|[^\s&;,"'{}[\]|\\]+)`,
  'gi',
);

/** Whether values of this name must never be written down. */
export function isSecretName(name: string): boolean {
  return secretName.test(name);
}

/** The text with "***" in place of every secret value that follows its name. */
export function maskSecrets(text: string): string {
  return secretName.test(text) ? text.replace(secretMember, '$1***') : text;
}
