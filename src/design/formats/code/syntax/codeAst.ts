/*
 * Gathers the building, parsing, filling and printing of code trees in one object. The makers
 * return plain nodes in the shape that `printCode` understands, and these can be nested or put
 * into a parsed template by `fill`. Parsing is asynchronous, while making and printing are not.
 * Methods refer to each other through `codeAst` and not `this`, so they can be passed around as
 * bare functions.
 */
import { fillCodeTemplate, OMIT } from './fillCodeTemplate';
import { parseExpression, parseModule, parseType } from './parseCode';
import { printCode } from './printCode';
import { child, children, isNode, type SyntaxNode } from './SyntaxNode';

/** Makes, reads and prints pieces of code. */
export const codeAst = {
  OMIT: OMIT as typeof OMIT,
  isNode,
  child,
  children,

  identifier: (name: string): SyntaxNode => ({ type: 'Identifier', name }),

  string: (value: string): SyntaxNode => literal(value),

  number(value: number): SyntaxNode {
    // Infinity and NaN are names in code and not number literals, so they are refused here; `json`
    // turns them into null before it gets this far.
    if (!Number.isFinite(value)) throw new Error(`Not a finite number: ${value}`);
    // A literal holds no sign. -5 becomes a minus applied to 5, while -0 is not below zero and
    // becomes plain 0.
    const size = literal(Math.abs(value));
    return value < 0 ? { type: 'UnaryExpression', operator: '-', prefix: true, argument: size } : size;
  },

  object: (entries: readonly (readonly [key: string, value: SyntaxNode])[]): SyntaxNode => ({
    type: 'ObjectExpression',
    properties: entries.map(([key, value]) => ({
      type: 'Property',
      kind: 'init',
      key: keyNode(key),
      value,
      computed: false,
      method: false,
      shorthand: false,
    })),
  }),

  array: (elements: readonly SyntaxNode[]): SyntaxNode => ({ type: 'ArrayExpression', elements }),

  call: (name: string, args: readonly SyntaxNode[]): SyntaxNode => ({
    type: 'CallExpression',
    callee: codeAst.identifier(name),
    arguments: args,
    optional: false,
  }),

  /** What JSON can't hold becomes null. */
  json(value: unknown): SyntaxNode {
    if (typeof value === 'number') return Number.isFinite(value) ? codeAst.number(value) : literal(null);
    if (typeof value === 'string' || typeof value === 'boolean') return literal(value);
    // Passing the bare function works because `json` reads one argument and ignores the index that
    // `map` adds.
    if (Array.isArray(value)) return codeAst.array(value.map(codeAst.json));
    // Undefined and functions end here as well, so an object's field that holds one stays, with
    // the value null, where `JSON.stringify` would drop it.
    if (typeof value !== 'object' || value === null) return literal(null);
    return codeAst.object(Object.entries(value).map(([key, each]) => [key, codeAst.json(each)]));
  },

  stringUnionType(texts: readonly string[]): SyntaxNode {
    const types = texts.map((text): SyntaxNode => ({ type: 'TSLiteralType', literal: literal(text) }));
    // A single text needs no union, so one entry "a" gives just the literal type.
    return types.length === 1 ? types[0] : { type: 'TSUnionType', types };
  },

  objectType: (members: readonly (readonly [key: string, type: SyntaxNode, optional?: boolean])[]): SyntaxNode => ({
    type: 'TSTypeLiteral',
    members: members.map(([key, typeAnnotation, optional = false]) => ({
      type: 'TSPropertySignature',
      key: keyNode(key),
      computed: false,
      optional,
      typeAnnotation: { type: 'TSTypeAnnotation', typeAnnotation },
    })),
  }),

  parseModule,
  parseExpression,
  parseType,

  printModule: (program: SyntaxNode): string => printCode(program, "'"),

  printExpression(expression: SyntaxNode): string {
    // The printer is given a whole program, so the expression is wrapped as its one statement.
    // `f(1)` prints as `f(1);` with a line break, and trimming and cutting the last semicolon
    // gives `f(1)` back.
    const statement = { type: 'ExpressionStatement', expression };
    return codeAst
      .printModule({ type: 'Program', body: [statement] })
      .trim()
      .replace(/;$/, '');
  },

  fill: fillCodeTemplate,
};

/**
 * Carries no `raw`, which leaves the choice of quotes to the printer.
 */
function literal(value: string | number | boolean | null): SyntaxNode {
  return { type: 'Literal', value };
}

function keyNode(key: string): SyntaxNode {
  // Keys that are no plain ASCII name are quoted: `min` stays bare, but `min-width` becomes a
  // text. Reserved words pass as names, which property keys allow.
  return /^[A-Za-z_$][\w$]*$/.test(key) ? codeAst.identifier(key) : literal(key);
}
