/** An answer's JSON text, made piece by piece while it is sent, so that a long list never lies in memory whole. Stored texts are packed (`packText`). */
export class JsonPieces {
  readonly pieces: Iterable<string | Buffer>;

  constructor(pieces: Iterable<string | Buffer>) {
    this.pieces = pieces;
  }
}

/** The answer {...fields, [name]: [items]}. */
export function jsonList(name: string, items: Iterable<JsonPieces>, fields: object = {}): JsonPieces {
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
export function jsonField(name: string, { pieces }: JsonPieces): JsonPieces {
  return new JsonPieces([`{${JSON.stringify(name)}:`, ...pieces, '}']);
}

/** The record with one more field, whose value is packed JSON text. */
export function jsonWith(record: object, field: string, packed: Buffer): JsonPieces {
  return new JsonPieces([`${JSON.stringify(record).slice(0, -1)},${JSON.stringify(field)}:`, packed, '}']);
}
