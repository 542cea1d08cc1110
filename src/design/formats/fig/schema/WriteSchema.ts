import { deflateSync } from 'fflate';
import { encodeKiwiBinarySchema } from '../../kiwi/binarySchema';
import { compileKiwiSchema } from '../../kiwi/compileKiwiSchema';
import type { KiwiCodec } from '../../kiwi/KiwiCodec';
import { readFigSchema } from '../container/figKiwiStream';
import type { Message } from './FigRecords';
import { getFigCodec } from './figCodec';
import { encodeBuiltinSchema } from './figSchema';
import { SchemaExtension } from './SchemaExtension';

/** With what a file is written. A design that came from a file keeps its schema byte for byte, unless that lacks something. */
export class WriteSchema {
  readonly #kept: Uint8Array | null;
  readonly #extension: SchemaExtension | undefined;
  #codec: KiwiCodec;
  /** How many additions `#codec` knows. */
  #additions = 0;

  constructor(figSchemaDeflated: Uint8Array | null) {
    this.#kept = figSchemaDeflated;
    const own = figSchemaDeflated && readFigSchema(figSchemaDeflated);
    if (own) this.#extension = new SchemaExtension(own);
    this.#codec = own ? compileKiwiSchema(own) : getFigCodec();
  }

  /** What can write such a value. */
  codecFor(type: string, value: object): KiwiCodec {
    const extension = this.#extension;
    extension?.requireValue(type, value);
    if (extension && extension.additions > this.#additions) {
      this.#codec = compileKiwiSchema(extension.schema);
      this.#additions = extension.additions;
    }
    return this.#codec;
  }

  /** As the file holds it, once all has been written. */
  deflated(): Uint8Array {
    if (this.#kept && !this.#additions) return this.#kept;
    return deflateSync(this.#extension ? encodeKiwiBinarySchema(this.#extension.schema) : encodeBuiltinSchema());
  }
}

/** With what one message is written. */
export function resolveWriteSchema(
  figSchemaDeflated: Uint8Array | null,
  message: Message,
): { compiled: KiwiCodec; schemaDeflated: Uint8Array } {
  const schema = new WriteSchema(figSchemaDeflated);
  return { compiled: schema.codecFor('Message', message), schemaDeflated: schema.deflated() };
}
