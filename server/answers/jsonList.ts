import { Readable } from 'node:stream';

/** The answer {[name]: [items]}, sent item by item, so that a long list of large projects never lies in memory whole. Items are JSON texts. */
export function jsonList(name: string, items: Iterable<string>): Readable {
  return Readable.from(listText(name, items));
}

function* listText(name: string, items: Iterable<string>) {
  let lead = `{${JSON.stringify(name)}:[`;
  for (const item of items) {
    yield lead + item;
    lead = ',';
  }
  yield lead === ',' ? ']}' : `${lead}]}`;
}

/** The record's JSON text with one more field, whose value is JSON text already. */
export function jsonWith(record: object, field: string, text: string): string {
  return `${JSON.stringify(record).slice(0, -1)},${JSON.stringify(field)}:${text}}`;
}
