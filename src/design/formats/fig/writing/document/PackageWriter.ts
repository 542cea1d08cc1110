/*
 * Gathers records one at a time into a message and closes it into a package with the pictures they
 * name. add puts new image hashes into a record before passing it on, and the map of old to new
 * hashes that grows this way tells finish which pictures to pack. So finish has to come after the
 * last add.
 */
import { buildFigArchiveExtras } from '../../container/archiveExtras';
import type { FigPackage } from '../../container/compressFigDataSync';
import { FigMessageWriter } from '../../schema/FigMessageWriter';
import type * as Fig from '../../schema/FigRecords';
import { WriteSchema } from '../../schema/WriteSchema';
import { rehashImageRefs } from './rehashImageRefs';
import type { FigWriteState } from './writeFigRecords';

/** Puts the records of a design into a file, with the pictures that they name. */
export class PackageWriter {
  readonly #context: FigWriteState['context'];
  readonly #message: FigMessageWriter;
  /**
   * From old hash to new. Only a hash whose bytes the design has gets in, and any other stays in
   * the record as it was.
   */
  readonly #imageHashes = new Map<string, string>();

  constructor({ context }: FigWriteState, schema = new WriteSchema(context.graph.figSchemaDeflated)) {
    this.#context = context;
    this.#message = new FigMessageWriter(schema);
  }

  add(record: Fig.NodeChange): void {
    // Changes the record in place, so it has to run before the message takes it.
    rehashImageRefs([record], this.#context.graph.images, this.#imageHashes);
    this.#message.add(record);
  }

  finish(thumbnailPNG?: Uint8Array): FigPackage {
    const { graph, blobs } = this.#context;
    // The open design keeps deleted pictures, for whoever takes that back.
    const images = new Map([...graph.images].filter(([hash]) => this.#imageHashes.has(hash)));
    return {
      ...this.#message.finish(
        { type: 'NODE_CHANGES', sessionID: 0, ackID: 0 },
        blobs.length ? { blobs: blobs.map((bytes) => ({ bytes })) } : {},
      ),
      ...buildFigArchiveExtras(images, this.#imageHashes, thumbnailPNG),
      ...(graph.figKiwiVersion !== null && { figKiwiVersion: graph.figKiwiVersion }),
    };
  }
}
