import type { PackedJson } from './packedText';

/** An answer's JSON text, made piece by piece while it is sent, so that a long list never lies in memory whole. Stored texts are packed (`packText`). */
export class JsonPieces<Value = unknown> {
  /** What the text says, for the types alone. */
  declare readonly value?: Value;
  readonly pieces: Iterable<string | Buffer>;

  constructor(pieces: Iterable<string | Buffer>) {
    this.pieces = pieces;
  }
}

/** The answer {...fields, [name]: [items]}. */
export function jsonList<Name extends string, Item, Fields extends object = Record<never, never>>(
  name: Name,
  items: Iterable<JsonPieces<Item>>,
  fields?: Fields,
): JsonPieces<Fields & Record<Name, Item[]>> {
  return new JsonPieces(listPieces(JSON.stringify({ ...fields, [name]: [] }).slice(0, -2), items));
}

function* listPieces(start: string, items: Iterable<JsonPieces>) {
  let lead = start;
  for (const { pieces } of items) {
    yield lead;
    yield* pieces;
    lead = ',';
  }
  yield lead === start ? `${start}]}` : ']}';
}

/** The answer {[name]: value}. */
export function jsonField<Name extends string, Value>(
  name: Name,
  { pieces }: JsonPieces<Value>,
): JsonPieces<Record<Name, Value>> {
  return new JsonPieces([`{${JSON.stringify(name)}:`, ...pieces, '}']);
}

/** The record with one more field, whose value is packed. */
export function jsonWith<Fields extends object, Name extends string, Value>(
  record: Fields,
  field: Name,
  packed: PackedJson<Value>,
): JsonPieces<Fields & Record<Name, Value>> {
  return new JsonPieces([`${JSON.stringify(record).slice(0, -1)},${JSON.stringify(field)}:`, packed, '}']);
}
