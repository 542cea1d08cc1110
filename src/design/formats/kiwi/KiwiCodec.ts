import type { ByteBuffer } from './ByteBuffer';

/** A struct or message of a file: its fields by name. Those that a message leaves out are missing, never null. */
export type KiwiRecord = Record<string, unknown>;

/** Reads a record from the start of bytes, or at the cursor of a buffer. */
export type KiwiDecoder = (source: Uint8Array | ByteBuffer) => KiwiRecord;

/** Gives the bytes of a record, or adds them to a buffer and gives nothing. */
export interface KiwiEncoder {
  (record: object): Uint8Array;
  (record: object, buffer: ByteBuffer): undefined;
}

/** The number of each name and the name of each number. */
export type KiwiEnum = Record<string | number, string | number>;

/** Reads and writes what a schema defines: `decodeMessage` and `encodeMessage` for a definition `Message`, and each enum under its own name. */
export interface KiwiCodec {
  ByteBuffer: typeof ByteBuffer;
  [decoder: `decode${string}`]: KiwiDecoder;
  [encoder: `encode${string}`]: KiwiEncoder;
  [name: string]: KiwiDecoder | KiwiEncoder | KiwiEnum | typeof ByteBuffer;
}
