/** Fields that everybody else only reads, for the one file that changes them. */
export type Own<Owner, Field extends keyof Owner> = { -readonly [Name in Field]: Owner[Name] };
