import { ByteBuffer } from './ByteBuffer';
import type { KiwiRecord } from './KiwiCodec';
import type { KiwiSkipper } from './KiwiSkipper';
import { type FieldCodec, type FieldReader, MessageCodec, readFields } from './recordCodecs';

/** All of a record of which only some fields were read, read anew by each call. Nothing for other records and for copies. */
export function decodeWholeRecord<T extends object>(record: T): T | undefined {
  const source = LazyRecord.sourceOf(record);
  if (!source) return undefined;
  const buffer = new ByteBuffer(source.bytes);
  buffer.offset = source.start;
  return source.codec.readWhole(buffer) as T; // the same record, whose other fields T knows already
}

/** Reads some fields of a message and passes over all others. */
export class LazyMessageCodec extends MessageCodec {
  private readonly lazyFieldsById: FieldReader[] = [];
  private readonly keptNames: readonly string[];
  private readonly skipper: KiwiSkipper;

  constructor(keptNames: readonly string[], skipper: KiwiSkipper) {
    super();
    this.keptNames = keptNames;
    this.skipper = skipper;
  }

  override addField(field: FieldCodec): void {
    super.addField(field);
    const skip = { read: (buffer: ByteBuffer) => this.skipper.skipField(field, buffer) };
    this.lazyFieldsById[field.value] = this.keptNames.includes(field.name) ? field : { ...field, codec: skip };
  }

  override read(buffer: ByteBuffer): KiwiRecord {
    if (wholeReads > 0) return super.read(buffer);
    const record = new LazyRecord({ bytes: buffer.bytes, start: buffer.offset, codec: this });
    return readFields(buffer, this.lazyFieldsById, record as object as KiwiRecord); // it has no fields yet
  }

  readWhole(buffer: ByteBuffer): KiwiRecord {
    wholeReads++;
    try {
      return super.read(buffer);
    } finally {
      wholeReads--;
    }
  }
}

/** While a record is read whole, so are all that it holds. */
let wholeReads = 0;

/** Where a record's first field stands, and what reads it. This keeps the bytes of the whole file for as long as the record lives. */
interface RecordSource {
  bytes: Uint8Array;
  start: number;
  codec: LazyMessageCodec;
}

/** Remembers where it comes from, and copies of it don't. For thousands of records that takes less time than a weak map. */
class LazyRecord {
  readonly #source: RecordSource;

  constructor(source: RecordSource) {
    this.#source = source;
  }

  static sourceOf(record: object): RecordSource | undefined {
    return #source in record ? record.#source : undefined;
  }
}
