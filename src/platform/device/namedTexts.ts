import { hashText } from '#basics';

/** Pictures, above all. */
const leastLength = 1000;

/** No text begins so that somebody has typed. */
const mark = '\u0000';

/** What is to be stored where there isn't much room: long texts that `known` has as well are only named. */
export function jsonWithNames(value: unknown, known: unknown): string {
  const names = namesOf(known);
  return JSON.stringify(value, (_, each) => (isLong(each) ? (names.get(each) ?? each) : each));
}

/** The value with the texts that stand for their names in `known`. Fails where one is missing there. */
export function withNamedTexts<Value>(value: Value, known: unknown): Value {
  const json = JSON.stringify(value);
  if (!json.includes(JSON.stringify(mark).slice(1, -1))) return value;
  const texts = new Map(Array.from(namesOf(known), ([text, name]) => [name, text]));
  return JSON.parse(json, (_, each) => {
    if (typeof each !== 'string' || !each.startsWith(mark)) return each;
    const text = texts.get(each);
    if (text === undefined) throw new Error('A part of it was stored elsewhere, and is gone');
    return text;
  });
}

function namesOf(known: unknown): Map<string, string> {
  const names = new Map<string, string>();
  JSON.stringify(known, (_, each) => {
    if (isLong(each) && !names.has(each)) names.set(each, mark + hashText(each));
    return typeof each === 'string' ? undefined : each;
  });
  return names;
}

function isLong(value: unknown): value is string {
  return typeof value === 'string' && value.length >= leastLength;
}
