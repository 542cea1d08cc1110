import { type KiwiPosition, KiwiSchemaError, quoted } from './KiwiSchema';

/** A word or sign of a schema's text. The text ends with an empty one. */
export interface KiwiToken extends KiwiPosition {
  text: string;
}

export function tokenizeKiwiSchema(text: string): KiwiToken[] {
  const tokens: KiwiToken[] = [];
  const position = { line: 1, column: 1 };
  let end = 0;
  for (const { 0: piece, index } of text.matchAll(pieces)) {
    refuseGap(text.slice(end, index), position);
    if (!/^(?:\/\/|\s)/.test(piece)) tokens.push({ text: piece, ...position });
    movePast(piece, position);
    end = index + piece.length;
  }
  refuseGap(text.slice(end), position);
  return [...tokens, { text: '', ...position }];
}

/** An integer, a sign, a name, a comment or white space. */
const pieces = /-?\b\d+\b|[=;{}]|\[\]|\[deprecated\]|\b[A-Za-z_]\w*\b|\/\/.*|\s+/g;

function refuseGap(gap: string, position: KiwiPosition): void {
  if (gap) throw new KiwiSchemaError(`Syntax error ${quoted(gap)}`, position);
}

function movePast(piece: string, position: KiwiPosition): void {
  const lines = piece.split('\n');
  position.line += lines.length - 1;
  position.column = (lines.length > 1 ? 1 : position.column) + lines[lines.length - 1].length;
}
