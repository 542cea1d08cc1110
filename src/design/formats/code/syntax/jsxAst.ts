import { printCode } from './printCode';
import { isNode, type SyntaxNode } from './SyntaxNode';

/** Makes JSX and prints it. */
export const jsxAst = {
  identifier: (name: string): SyntaxNode => ({ type: 'JSXIdentifier', name }),

  literal: (value: string | number | boolean | null): SyntaxNode => ({ type: 'Literal', value }),

  container: (expression: SyntaxNode): SyntaxNode => ({ type: 'JSXExpressionContainer', expression }),

  whitespace: (text: string): SyntaxNode => ({ type: 'JSXText', value: text, raw: text }),

  /** Without a value the name alone stands for true. */
  attribute: (name: string, value: SyntaxNode | null): SyntaxNode => ({
    type: 'JSXAttribute',
    name: jsxAst.identifier(name),
    value,
  }),

  spread: (argument: SyntaxNode): SyntaxNode => ({ type: 'JSXSpreadAttribute', argument }),

  /** An attribute's text: as it is, or in braces where quotes alone would change it. */
  stringValue: (text: string): SyntaxNode =>
    /^[^"&\\\r\n]*$/.test(text) ? jsxAst.literal(text) : jsxAst.container(jsxAst.literal(text)),

  /** Characters that stand alone on a line, where JSX drops the spaces around them. */
  text: (text: string): SyntaxNode =>
    text.trim() === text ? jsxAst.inlineText(text) : jsxAst.container(jsxAst.literal(text)),

  /** Characters between others on a line. */
  inlineText: (text: string): SyntaxNode =>
    /^[^{}<>&\r\n]+$/.test(text) ? jsxAst.whitespace(text) : jsxAst.container(jsxAst.literal(text)),

  /** `inline` keeps the children on the line of the tag. */
  element(
    name: string,
    attributes: readonly SyntaxNode[],
    children: readonly SyntaxNode[],
    depth: number,
    inline = false,
  ): SyntaxNode {
    const laidOut = inline ? children : onOwnLines(children, depth);
    const selfClosing = laidOut.length === 0;
    return {
      type: 'JSXElement',
      openingElement: { type: 'JSXOpeningElement', name: nameNode(name), attributes, selfClosing },
      closingElement: selfClosing ? null : { type: 'JSXClosingElement', name: nameNode(name) },
      children: laidOut,
    };
  },

  fragment: (children: readonly SyntaxNode[], depth: number): SyntaxNode => ({
    type: 'JSXFragment',
    openingFragment: { type: 'JSXOpeningFragment' },
    closingFragment: { type: 'JSXClosingFragment' },
    children: onOwnLines(children, depth),
  }),

  printJSX: (node: SyntaxNode): string => printCode(node, '"'),

  /** All texts get double quotes, whatever they had where they were read. */
  printModule: (program: SyntaxNode): string => printCode(withoutRawTexts(program), '"'),
};

function onOwnLines(children: readonly SyntaxNode[], depth: number): readonly SyntaxNode[] {
  if (!children.length) return children;
  const line = (level: number) => jsxAst.whitespace(`\n${'  '.repeat(level)}`);
  return [...children.flatMap((child) => [line(depth + 1), child]), line(depth)];
}

/** "Tabs.Trigger" is a part of "Tabs". */
function nameNode(name: string): SyntaxNode {
  return name
    .split('.')
    .map(jsxAst.identifier)
    .reduce((object, property) => ({ type: 'JSXMemberExpression', object, property }));
}

function withoutRawTexts(node: SyntaxNode): SyntaxNode {
  const isText = node.type === 'Literal' && typeof node.value === 'string';
  const visit = (content: unknown): unknown => {
    if (Array.isArray(content)) return content.map(visit);
    return isNode(content) ? withoutRawTexts(content) : content;
  };
  const fields = Object.entries(node).filter(([field]) => !(isText && field === 'raw'));
  return { type: node.type, ...Object.fromEntries(fields.map(([field, content]) => [field, visit(content)])) };
}
