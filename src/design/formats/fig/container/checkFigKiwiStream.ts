/*
 * Cuts a stream into chunks, each behind its length, and unpacks the first as the schema and the
 * second as the message, both up to a limit. The two are then checked against each other before
 * the message is returned.
 */
import { designLimits } from '#design/scene';
import { checkKiwiSchemaBytes } from './checkKiwiSchemaBytes';
import { firstChunk, isFigKiwi, maxSchemaSize } from './figKiwiStream';
import { bytesAt, uint32At } from './fileBytes';
import { inflateBounded } from './inflateBounded';
import { decompressZstd } from './zstd/decompressZstd';
import { isZstd } from './zstd/zstdFrames';

/** Throws what is wrong with a document that came from a file or from the clipboard, or which limit it breaks. Gives its unpacked message. */
export function checkFigKiwiStream(bytes: Uint8Array): Uint8Array {
  if (!isFigKiwi(bytes)) throw new Error('В файле отсутствует настоящий векторный документ .fig.');
  // Called only to throw if the header is cut short; its result isn't needed.
  bytesAt(bytes, 0, firstChunk);
  let schema: Uint8Array | undefined;
  let message: Uint8Array | undefined;
  let count = 0;
  for (let offset = firstChunk; offset < bytes.length; count++) {
    if (count === maxChunks) throw new Error('В контейнере .fig слишком много блоков.');
    const chunk = bytesAt(bytes, offset + 4, uint32At(bytes, offset));
    // Chunks after the second are measured and counted but not unpacked, as `??=` skips its right
    // side once there is a message.
    if (!schema) schema = inflateBounded(chunk, maxSchemaSize);
    else
      message ??= isZstd(chunk)
        ? decompressZstd(chunk, designLimits.unpackedBytes)
        : inflateBounded(chunk, designLimits.unpackedBytes);
    offset += 4 + chunk.length;
  }
  if (!schema || !message) throw new Error('В контейнере .fig отсутствует схема или содержимое.');
  checkKiwiSchemaBytes(schema, message);
  return message;
}

const maxChunks = 16;
