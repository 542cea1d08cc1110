import { joinBytes } from '#basics';
import { ByteBuffer } from '../../kiwi/ByteBuffer';
import { encodeFigMessage, TextSafeBuffer } from './encodeFigMessage';
import type { Message, NodeChange } from './FigRecords';
import type { WriteSchema } from './WriteSchema';

/** Writes the message of a file record by record, so that a large design needs no memory for all of them, and the page can go on in between. */
export class FigMessageWriter {
  readonly #schema: WriteSchema;
  readonly #records = new TextSafeBuffer();
  #count = 0;

  constructor(schema: WriteSchema) {
    this.#schema = schema;
  }

  add(record: NodeChange): void {
    this.#schema.codecFor('NodeChange', record).encodeNodeChange(record, this.#records);
    this.#count += 1;
  }

  /** The message with what stands before its records and behind them, and its schema. */
  finish(before: Message, behind: Message): { kiwiData: Uint8Array; schemaDeflated: Uint8Array } {
    const codec = this.#schema.codecFor('Message', { ...before, nodeChanges: [], ...behind });
    const count = new ByteBuffer();
    count.writeVarUint(this.#count);
    const pieces = [
      // A message ends with a zero, and an empty list is one.
      encodeFigMessage(codec, before).slice(0, -1),
      encodeFigMessage(codec, { nodeChanges: [] }).slice(0, -2),
      count.toUint8Array(),
      this.#records.toUint8Array(),
      encodeFigMessage(codec, behind),
    ];
    return { kiwiData: joinBytes(pieces), schemaDeflated: this.#schema.deflated() };
  }
}
