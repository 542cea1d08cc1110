export { decodeKiwiBinarySchema, encodeKiwiBinarySchema } from './kiwi/binarySchema';
export { compileKiwiSchema } from './kiwi/compileKiwiSchema';
export type { KiwiCodec, KiwiRecord } from './kiwi/KiwiCodec';
export type { KiwiSchema } from './kiwi/KiwiSchema';
export { decodeWholeRecord } from './kiwi/lazyRecords';
export { parseKiwiSchema } from './kiwi/parseKiwiSchema';
