/*
 * Reads source text into syntax trees with acorn and its TypeScript plugin. Expressions and types
 * can't stand as modules of their own, so they are wrapped in a small statement, parsed by
 * `parseModule` and taken out again. Invalid source rejects the promise with the parser's error.
 */
import { child, children, isNode, type SyntaxNode } from './SyntaxNode';

/** The program that an ECMAScript module holds, with TypeScript and JSX. */
export async function parseModule(source: string): Promise<SyntaxNode> {
  // Loaded on demand, so code that just makes or prints trees doesn't pull in the parser.
  const [{ Parser }, { tsPlugin }] = await Promise.all([import('acorn'), import('@sveltejs/acorn-typescript')]);
  const program: unknown = Parser.extend(tsPlugin({ jsx: true })).parse(source, {
    ecmaVersion: 'latest',
    sourceType: 'module',
    locations: true, // The plugin reads them.
  });
  if (!isNode(program)) throw new Error('Expected a module');
  return { ...program, body: children(program, 'body') };
}

export async function parseExpression(source: string): Promise<SyntaxNode> {
  // The parentheses make `{ a: 1 }` an object; at the start of a statement it would be read as a
  // block.
  const [statement] = children(await parseModule(`(${source})`), 'body');
  const expression = statement && child(statement, 'expression');
  if (!expression) throw new Error(`Expected an expression: ${source}`);
  return expression;
}

export async function parseType(source: string): Promise<SyntaxNode> {
  // The alias exists so that its right side is parsed as a type; its name is thrown away.
  const [statement] = children(await parseModule(`type T = ${source}`), 'body');
  const type = statement && child(statement, 'typeAnnotation');
  if (!type) throw new Error(`Expected a type: ${source}`);
  return type;
}
