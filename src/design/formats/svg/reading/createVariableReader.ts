/** CSS variables by their names, those of the elements around included. */
export type CssVariables = Readonly<Record<string, string | undefined>>;

export const noVariables: CssVariables = Object.create(null);

/** Reads the values of one document that name variables: each as it is with those that are set there, and mixed colours as plain ones. */
export function createVariableReader() {
  const context = new OffscreenCanvas(1, 1).getContext('2d');
  let reads = 0;

  return (value: string, variables: CssVariables): string => {
    let text = value;
    for (; text.length < longest && reads < mostReads; reads++) {
      // The last one holds no other.
      const start = text.lastIndexOf('var(');
      if (start < 0) return plainColor(text.trim());
      const end = closingBracket(text, start + 4);
      const [name, ...instead] = text.slice(start + 4, end).split(',');
      text = text.slice(0, start) + (variables[name.trim()] ?? instead.join(',')) + text.slice(end + 1);
    }
    return value;
  };

  function plainColor(text: string): string {
    if (!context || !/^color/i.test(text)) return text;
    context.fillStyle = text;
    return String(context.fillStyle);
  }
}

/** Letters, and variables of a whole document. More would take noticeable time, or name themselves without end. */
const longest = 2000;
const mostReads = 20_000;

function closingBracket(text: string, start: number): number {
  let end = start;
  for (let depth = 1; end < text.length; end++) {
    if (text[end] === '(') depth++;
    else if (text[end] === ')') depth--;
    if (!depth) break;
  }
  return end;
}
