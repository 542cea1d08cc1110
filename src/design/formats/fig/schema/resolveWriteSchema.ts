import { deflateSync } from 'fflate';
import { encodeKiwiBinarySchema } from '../../kiwi/binarySchema';
import { compileKiwiSchema } from '../../kiwi/compileKiwiSchema';
import type { KiwiCodec } from '../../kiwi/KiwiCodec';
import { readFigSchema } from '../container/figKiwiStream';
import { extendFigSchema } from './extendFigSchema';
import type { Message } from './FigRecords';
import { getFigCodec } from './figCodec';
import { encodeBuiltinSchema } from './figSchema';

/** With what a message is written. A design that came from a file keeps its schema byte for byte, unless that lacks something. */
export function resolveWriteSchema(
  figSchemaDeflated: Uint8Array | null,
  message: Message,
): { compiled: KiwiCodec; schemaDeflated: Uint8Array } {
  if (!figSchemaDeflated) return { compiled: getFigCodec(), schemaDeflated: deflateSync(encodeBuiltinSchema()) };
  const own = readFigSchema(figSchemaDeflated);
  const schema = extendFigSchema(own, message);
  const schemaDeflated = schema === own ? figSchemaDeflated : deflateSync(encodeKiwiBinarySchema(schema));
  return { compiled: compileKiwiSchema(schema), schemaDeflated };
}
