import { z } from 'zod';

/** A kind of entry that the studio keeps among the plugin data of nodes, variables and collections. */
export interface NodeMetadataKey<Value> {
  readonly key: string;
  readonly role: MetadataRole;
  /** null for what is missing or was written wrongly. */
  decode(stored: string | undefined): Value | null;
  encode(value: Value): string;
}

/** What an entry is for: a field that design files lack, the studio's own accounts, or something that people made. */
export type MetadataRole = 'format' | 'bookkeeping' | 'content';

/** An entry that is one of a few texts. */
export function textEntry<Text extends string>(
  key: string,
  role: MetadataRole,
  texts: readonly Text[],
): NodeMetadataKey<Text> {
  return { key, role, decode: (stored) => texts.find((text) => text === stored) ?? null, encode: (text) => text };
}

export function jsonEntry<Value>(key: string, role: MetadataRole, schema: z.ZodType<Value>): NodeMetadataKey<Value> {
  return {
    key,
    role,
    decode(stored) {
      if (typeof stored !== 'string') return null;
      try {
        return schema.safeParse(JSON.parse(stored)).data ?? null;
      } catch {
        // Files come from anywhere: this is no JSON, or nested deeper than the stack reaches.
        return null;
      }
    },
    encode: (value) => JSON.stringify(value),
  };
}

/** A list of which only the items that fit are read. */
export function listOfValid<Item>(item: z.ZodType<Item>): z.ZodType<Item[]> {
  return z.array(z.unknown()).transform((items) =>
    items.flatMap((each) => {
      const read = item.safeParse(each);
      return read.success ? [read.data] : [];
    }),
  );
}

/** A field that counts as absent when it doesn't fit. */
export function ifValid<Value>(schema: z.ZodType<Value>): z.ZodType<Value | undefined> {
  return schema.optional().catch(undefined);
}
