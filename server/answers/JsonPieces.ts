/** An answer's JSON text, made piece by piece while it is sent, so that a long list never lies in memory whole. Stored texts are packed (`packText`). */
export class JsonPieces {
  readonly pieces: Iterable<string | Buffer>;

  constructor(pieces: Iterable<string | Buffer>) {
    this.pieces = pieces;
  }
}

/** The answer {[name]: [items]}. */
export function jsonList(name: string, items: Iterable<JsonPieces>): JsonPieces {
  return new JsonPieces(listPieces(name, items));
}

function* listPieces(name: string, items: Iterable<JsonPieces>) {
  let lead = `{${JSON.stringify(name)}:[`;
  for (const { pieces } of items) {
    yield lead;
    yield* pieces;
    lead = ',';
  }
  yield lead === ',' ? ']}' : `${lead}]}`;
}

/** The record with one more field, whose value is packed JSON text. */
export function jsonWith(record: object, field: string, packed: Buffer): JsonPieces {
  return new JsonPieces([`${JSON.stringify(record).slice(0, -1)},${JSON.stringify(field)}:`, packed, '}']);
}
