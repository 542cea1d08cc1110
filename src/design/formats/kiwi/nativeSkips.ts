import type { ByteBuffer } from './ByteBuffer';

/** What passes over a value of each native type without making it. */
export const nativeSkips = new Map<string, (buffer: ByteBuffer) => void>([
  ['bool', (buffer) => buffer.readByte()],
  ['byte', (buffer) => buffer.readByte()],
  ['int', (buffer) => buffer.readVarUint()],
  ['uint', (buffer) => buffer.readVarUint()],
  ['float', (buffer) => buffer.skipVarFloat()],
  ['string', (buffer) => buffer.skipString()],
  ['int64', (buffer) => buffer.readVarUint64()],
  ['uint64', (buffer) => buffer.readVarUint64()],
]);
