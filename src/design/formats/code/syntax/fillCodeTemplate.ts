import { isNode, type SyntaxNode } from './SyntaxNode';

/** Stands for a value whose object property is left out. */
export const OMIT: unique symbol = Symbol('omit');

/** By the name of the placeholder. */
export type CodeTemplateValues = Readonly<Record<string, SyntaxNode | typeof OMIT | null | undefined>>;

/** A copy of the template with the values in place of the names, texts and types that are called like them. */
export function fillCodeTemplate(template: SyntaxNode, values: CodeTemplateValues): SyntaxNode {
  return visit(template);

  function visit(node: SyntaxNode): SyntaxNode {
    const value = valueFor(node);
    if (value && value !== OMIT) {
      const copy = structuredClone(value);
      return isNode(node.typeAnnotation) ? { ...copy, typeAnnotation: visit(node.typeAnnotation) } : copy;
    }
    const fields = Object.entries(node).map(([field, content]) => [field, visitField(content)]);
    return { type: node.type, ...Object.fromEntries(fields) };
  }

  function visitField(content: unknown): unknown {
    if (isNode(content)) return visit(content);
    if (!Array.isArray(content)) return content;
    return content.filter((item) => !isOmitted(item)).map((item) => (isNode(item) ? visit(item) : item));
  }

  function isOmitted(item: unknown): boolean {
    if (!isNode(item) || item.type !== 'Property') return false;
    return isNode(item.value) && item.value.type === 'Identifier' && valueFor(item.value) === OMIT;
  }

  function valueFor(node: SyntaxNode) {
    const name = placeholderName(node);
    return typeof name === 'string' && Object.hasOwn(values, name) ? values[name] : undefined;
  }
}

function placeholderName(node: SyntaxNode): unknown {
  if (node.type === 'Identifier') return node.name;
  if (node.type === 'Literal') return node.value;
  return node.type === 'TSTypeReference' && isNode(node.typeName) ? node.typeName.name : undefined;
}
