import { encodeKiwiBinarySchema } from '../../kiwi/binarySchema';
import type { KiwiSchema } from '../../kiwi/KiwiSchema';
import { parseKiwiSchema } from '../../kiwi/parseKiwiSchema';
import { enumDefinitions } from './enumDefinitions';
import { messageDefinitions } from './messageDefinitions';
import { recordDefinitions } from './recordDefinitions';

/** The schema that new files get. Files that were read keep their own, which knows more. */
export const FIG_SCHEMA_TEXT = enumDefinitions + recordDefinitions + messageDefinitions;

let schema: KiwiSchema | undefined;

/** Reading it takes a few milliseconds, which only those pay who write files. */
export function builtinFigSchema(): KiwiSchema {
  schema ??= parseKiwiSchema(FIG_SCHEMA_TEXT);
  return schema;
}

export function encodeBuiltinSchema(): Uint8Array {
  return encodeKiwiBinarySchema(builtinFigSchema());
}
