/*
 * Turns the text of a schema into definitions by reading its tokens once from front to back, with
 * one function for each level: schema, definition, field and number. They share a TokenReader,
 * whose index moves only when a token is accepted, so an error can point at the token that didn't
 * fit. What needs the whole schema is checked after all of it is read.
 */
import { type KiwiDefinition, type KiwiField, type KiwiSchema, KiwiSchemaError, quoted } from './KiwiSchema';
import { type KiwiToken, tokenizeKiwiSchema } from './tokenizeKiwiSchema';
import { verifyKiwiSchema } from './verifyKiwiSchema';

/** The schema of a text, checked. */
export function parseKiwiSchema(text: string): KiwiSchema {
  const schema = parseKiwiSchemaText(tokenizeKiwiSchema(text));
  verifyKiwiSchema(schema);
  return schema;
}

/** The schema that the tokens spell, which may still contradict itself. */
function parseKiwiSchemaText(tokens: KiwiToken[]): KiwiSchema {
  const reader = new TokenReader(tokens);
  const schema: KiwiSchema = { definitions: [] };
  if (reader.take('package')) {
    schema.package = reader.expect(identifier).text;
    reader.expect(';');
  }
  // The end of the text is a token with empty text, which stops this loop.
  while (reader.next.text) schema.definitions.push(readDefinition(reader));
  return schema;
}

function readDefinition(reader: TokenReader): KiwiDefinition {
  const keyword = reader.next;
  const kind = kinds.get(keyword.text);
  if (!kind) throw new KiwiSchemaError(`Unexpected token ${quoted(keyword.text)}`, keyword);
  reader.take(keyword.text);
  // The definition gets the position of its name, not that of its keyword, and later errors point
  // there.
  const { text: name, line, column } = reader.expect(identifier);
  reader.expect('{');
  const fields: KiwiField[] = [];
  // An unclosed definition can't loop forever: at the end of the text readField finds no
  // identifier and throws.
  while (!reader.take('}')) fields.push(readField(reader, kind, fields.length + 1));
  return { name, line, column, kind, fields };
}

/**
 * In a plain object the word constructor would find an inherited member and pass for a kind.
 */
const kinds = new Map<string, KiwiDefinition['kind']>([
  ['enum', 'ENUM'],
  ['struct', 'STRUCT'],
  ['message', 'MESSAGE'],
]);

/**
 * Values of enums have no type, and fields of structs no written number: they get their place, so
 * `int a = 1;` in a struct fails at the "=".
 */
function readField(reader: TokenReader, kind: KiwiDefinition['kind'], place: number): KiwiField {
  const type = kind === 'ENUM' ? undefined : reader.expect(identifier).text;
  const isArray = type !== undefined && reader.take('[]');
  const { text: name, line, column } = reader.expect(identifier);
  const value = kind === 'STRUCT' ? place : readNumber(reader);
  // Kept before take moves on, so that the error points at [deprecated] and not at what follows
  // it.
  const { next } = reader;
  const isDeprecated = reader.take('[deprecated]');
  if (isDeprecated && kind !== 'MESSAGE') throw new KiwiSchemaError('Cannot deprecate this field', next);
  reader.expect(';');
  return { name, line, column, ...(type !== undefined && { type }), isArray, isDeprecated, value };
}

function readNumber(reader: TokenReader): number {
  reader.expect('=');
  const token = reader.expect(integer);
  // Only the plain spelling of a signed 32-bit integer survives this: 01 becomes 1, and 2147483648
  // wraps to -2147483648, so neither equals its text.
  const value = Number(token.text) | 0;
  if (`${value}` !== token.text) throw new KiwiSchemaError(`Invalid integer ${quoted(token.text)}`, token);
  return value;
}

/**
 * Both patterns look only at how a token starts, so keywords pass as names too.
 */
const identifier = { name: 'identifier', pattern: /^[A-Za-z_]/ };
const integer = { name: 'integer', pattern: /^-?\d/ };

class TokenReader {
  private readonly tokens: KiwiToken[];
  private index = 0;

  constructor(tokens: KiwiToken[]) {
    this.tokens = tokens;
  }

  get next(): KiwiToken {
    return this.tokens[this.index];
  }

  /** Whether the next token is this one, which is then read. */
  take(text: string): boolean {
    const isNext = this.next.text === text;
    if (isNext) this.index++;
    return isNext;
  }

  /**
   * A string must match the whole token, a pattern only has to fit. On a mismatch it throws, where
   * take would return false.
   */
  expect(what: string | { name: string; pattern: RegExp }): KiwiToken {
    const token = this.next;
    const isExpected = typeof what === 'string' ? token.text === what : what.pattern.test(token.text);
    if (!isExpected) {
      const name = typeof what === 'string' ? quoted(what) : what.name;
      throw new KiwiSchemaError(`Expected ${name} but found ${quoted(token.text)}`, token);
    }
    this.index++;
    return token;
  }
}
