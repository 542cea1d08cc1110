import { projectLimits } from '#animation/document';
import { sharedLimits } from '#collaboration/document';

/**
 * Whether reading the text as JSON would keep the server busy for longer than any project does. Brackets, commas and names tell,
 * without looking at the rest. `mostValues` is what the pages keep to, who count in the same way.
 */
export function isTooIntricate(json: string, mostValues: number = sharedLimits.project.values): boolean {
  const most = mostValues + wrappingValues;
  let values = 0;
  let shapes = 0;
  let text = '';
  const root: Shape = new Map();
  /** The shapes of the open records, from the outermost on; lists have one, too, which stays empty. */
  const open: Shape[] = [];

  for (let k = 0; k < json.length; k++) {
    const character = json.charCodeAt(k);
    if (character === quote) {
      const end = endOfText(json, k + 1);
      text = json.slice(k + 1, end);
      k = end;
    } else if (character === openBracket || character === openBrace) {
      open.push(root);
      // What lies in a list or record is one more than its commas.
      const next = json.charCodeAt(k + 1);
      if (next !== closeBracket && next !== closeBrace) values++;
      if (values > most || open.length > deepestNesting) return true;
    } else if (character === closeBracket || character === closeBrace) open.pop();
    else if (character === comma) {
      if (++values > most) return true;
    } else if (character === colon) {
      const shape = open.pop() ?? root;
      let next = shape.get(text);
      if (!next) {
        next = new Map();
        shape.set(text, next);
        if (++shapes > mostShapes) return true;
      }
      open.push(next);
    }
  }
  return false;
}

/** The names that a record has so far, and the ones that followed them elsewhere. JavaScript keeps such a tree itself, and growing it is what takes long. */
type Shape = Map<string, Shape>;

/** Where the text that begins at `start` has its closing quote. */
function endOfText(json: string, start: number): number {
  for (let end = json.indexOf('"', start); end >= 0; end = json.indexOf('"', end + 1)) {
    let escapes = 0;
    while (json.charCodeAt(end - 1 - escapes) === backslash) escapes++;
    if (escapes % 2 === 0) return end;
  }
  return json.length;
}

/** The studio reads projects of up to 200 levels, and requests wrap them in a few more. */
const deepestNesting = 210;
const wrappingValues = 100;

/** In what people send each other of a shared project, keys stand under their ids, before a change and after it. So do layers and effects. */
const mostShapes = 2 * projectLimits.keys + 10_000;

const [quote, backslash, comma, colon, openBracket, closeBracket, openBrace, closeBrace] = Buffer.from('"\\,:[]{}');
