/*
 * Moves the cursor past one value of a native type; the skips of lists and records are made up of
 * these.
 */
import type { ByteBuffer } from './ByteBuffer';

/** Passes over a value without making it. */
export type Skip = (buffer: ByteBuffer) => void;

/**
 * An int takes as many bytes as the uint that encodes it, so both share one way to find the end.
 */
export const nativeSkips = new Map<string, Skip>([
  ['bool', (buffer) => buffer.readByte()],
  ['byte', (buffer) => buffer.readByte()],
  ['int', (buffer) => buffer.readVarUint()],
  ['uint', (buffer) => buffer.readVarUint()],
  ['float', (buffer) => buffer.skipVarFloat()],
  ['string', (buffer) => buffer.skipString()],
  ['int64', (buffer) => buffer.readVarUint64()],
  ['uint64', (buffer) => buffer.readVarUint64()],
]);
