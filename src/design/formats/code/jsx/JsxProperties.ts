import { codeAst } from '../syntax/codeAst';
import { jsxAst } from '../syntax/jsxAst';
import type { SyntaxNode } from '../syntax/SyntaxNode';

/** An element's properties in the order in which they are written. Those that are undefined aren't. */
export type JsxProperties = Readonly<Record<string, unknown>>;

/** A property's value that a function makes, as `solid("#FF0000")`. */
export class JsxCall {
  readonly name: string;
  readonly args: readonly unknown[];

  constructor(name: string, ...args: readonly unknown[]) {
    this.name = name;
    this.args = args.slice(0, args.findLastIndex((each) => each !== undefined) + 1);
  }
}

/** The record without its undefined fields; undefined when it has no others. */
export function recordOf(fields: JsxProperties): JsxProperties | undefined {
  const entries = Object.entries(fields).filter(([, value]) => value !== undefined);
  return entries.length ? Object.fromEntries(entries) : undefined;
}

export function jsxAttributes(properties: JsxProperties): SyntaxNode[] {
  return Object.entries(properties)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => jsxAst.attribute(name, attributeValue(value)));
}

function attributeValue(value: unknown): SyntaxNode | null {
  if (value === true) return null;
  return typeof value === 'string' ? jsxAst.stringValue(value) : jsxAst.container(expressionOf(value));
}

function expressionOf(value: unknown): SyntaxNode {
  if (value instanceof JsxCall)
    return codeAst.call(
      value.name,
      value.args.map((each) => expressionOf(each ?? null)),
    );
  if (Array.isArray(value)) return codeAst.array(value.map(expressionOf));
  if (isPlainRecord(value)) {
    const fields = Object.entries(value).filter(([, field]) => field !== undefined);
    return codeAst.object(fields.map(([key, field]) => [key, expressionOf(field)]));
  }
  const isPlain = value === null || typeof value === 'string' || typeof value === 'boolean' || Number.isFinite(value);
  if (!isPlain) throw new Error(`Cannot write a ${typeof value} value as JSX`);
  return codeAst.json(value);
}

function isPlainRecord(value: unknown): value is object {
  if (typeof value !== 'object' || value === null) return false;
  const prototype = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === null;
}

/** The value, where the condition holds. */
export function when<Value>(condition: boolean, value: Value): Value | undefined {
  return condition ? value : undefined;
}

/** A length that says something: one above 0. */
export function positive(value: number): number | undefined {
  return value > 0 ? value : undefined;
}
