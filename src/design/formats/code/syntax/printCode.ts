/*
 * Turns a syntax tree into text by looking up a printer for each node's type in one table. The
 * printers call `print` for their fields, so the text is put together from the leaves up, and a
 * `Printing` value passes the quotes and the current indentation down. Objects and arrays break
 * into lines when they are long, whereas JSX is written with the white space that its text nodes
 * already hold. A type without an entry in the table throws, so new syntax needs a printer here
 * before it can be written.
 */
import { child, children, type SyntaxNode } from './SyntaxNode';

/** Writes code with two spaces for each level, and texts in the given quotes. */
export function printCode(node: SyntaxNode, quote: '"' | "'"): string {
  return print({ quote, indentation: '' }, node);
}

/**
 * Never changed in place: a deeper level gets a copy with its own indentation, so siblings don't
 * affect each other.
 */
interface Printing {
  readonly quote: string;
  /** The indentation of the line that is being written. */
  readonly indentation: string;
}

type Printer = (printing: Printing, node: SyntaxNode) => string;

function print(printing: Printing, node: SyntaxNode | undefined): string {
  // Lets printers pass optional fields without a check. A missing type annotation or the null
  // closing tag of a self-closing element adds nothing.
  if (!node) return '';
  // The own-key check keeps a type such as "constructor" from finding an inherited function.
  const printer = Object.hasOwn(printers, node.type) ? printers[node.type] : undefined;
  if (!printer) throw new Error(`Cannot print ${node.type}`);
  return printer(printing, node);
}

const printers: Readonly<Record<string, Printer>> = {
  Program: (printing, node) =>
    children(node, 'body')
      .map((each) => `${print(printing, each)}\n`)
      .join(''),
  ExpressionStatement: (printing, node) => `${print(printing, child(node, 'expression'))};`,
  VariableDeclaration: (printing, node) => `${node.kind} ${printList(printing, node, 'declarations')};`,
  VariableDeclarator: (printing, node) => {
    const value = child(node, 'init');
    return print(printing, child(node, 'id')) + (value ? ` = ${print(printing, value)}` : '');
  },
  // No semicolon here, because the declaration inside writes its own; the default export below
  // adds one after its expression.
  ExportNamedDeclaration: (printing, node) => `export ${print(printing, child(node, 'declaration'))}`,
  ExportDefaultDeclaration: (printing, node) => `export default ${print(printing, child(node, 'declaration'))};`,

  // The annotation brings its own colon, so an optional `x` of type string comes out as `x?:
  // string`.
  Identifier: (printing, node) =>
    `${node.name}${node.optional ? '?' : ''}${print(printing, child(node, 'typeAnnotation'))}`,
  Literal: ({ quote }, { raw, value }) => {
    // Parsed literals keep the spelling they had in the source, quotes included. The chosen quotes
    // apply to literals without `raw`.
    if (typeof raw === 'string') return raw;
    return typeof value === 'string' ? quoted(value, quote) : String(value);
  },
  UnaryExpression: (printing, node) => `${node.operator}${print(printing, child(node, 'argument'))}`,
  MemberExpression: (printing, node) => {
    const [object, property] = [print(printing, child(node, 'object')), print(printing, child(node, 'property'))];
    return node.computed ? `${object}[${property}]` : `${object}.${property}`;
  },
  CallExpression: (printing, node) =>
    `${print(printing, child(node, 'callee'))}(${printList(printing, node, 'arguments')})`,
  ArrayExpression: (printing, node) => printItems(printing, children(node, 'elements'), ['[', ']'], ''),
  ObjectExpression: (printing, node) => printItems(printing, children(node, 'properties'), ['{', '}'], ' '),
  Property: (printing, node) => {
    const key = print(printing, child(node, 'key'));
    // In shorthand, key and value are the same name, which must be written once.
    if (node.shorthand) return key;
    return `${node.computed ? `[${key}]` : key}: ${print(printing, child(node, 'value'))}`;
  },
  SpreadElement: (printing, node) => `...${print(printing, child(node, 'argument'))}`,

  TSTypeAnnotation: (printing, node) => `: ${print(printing, child(node, 'typeAnnotation'))}`,
  TSTypeAliasDeclaration: (printing, node) => {
    const name = print(printing, child(node, 'id')) + print(printing, child(node, 'typeParameters'));
    return `type ${name} = ${print(printing, child(node, 'typeAnnotation'))};`;
  },
  TSLiteralType: (printing, node) => print(printing, child(node, 'literal')),
  TSUnionType: (printing, node) => printList(printing, node, 'types', ' | '),
  TSArrayType: (printing, node) => {
    const type = child(node, 'elementType');
    const element = print(printing, type);
    // Brackets bind tighter than the bar: without parentheses, `("a" | "b")[]` would mean "a" or
    // an array of "b". A union already wrapped in a parenthesized type has another type name here
    // and gets no second pair.
    return type?.type === 'TSUnionType' ? `(${element})[]` : `${element}[]`;
  },
  TSParenthesizedType: (printing, node) => `(${print(printing, child(node, 'typeAnnotation'))})`,
  TSTypeLiteral: (printing, node) => {
    const members = children(node, 'members').map((member) => print(printing, member));
    return members.length ? `{ ${members.join('; ')} }` : '{}';
  },
  TSPropertySignature: (printing, node) =>
    `${print(printing, child(node, 'key'))}${node.optional ? '?' : ''}${print(printing, child(node, 'typeAnnotation'))}`,
  // The arguments may stand under either of two field names, and `typeArguments` is preferred when
  // both are there.
  TSTypeReference: (printing, node) =>
    print(printing, child(node, 'typeName')) +
    print(printing, child(node, 'typeArguments') ?? child(node, 'typeParameters')),
  TSTypeParameterInstantiation: (printing, node) => `<${printList(printing, node, 'params')}>`,
  // A lone parameter needs the comma, or it would be read as a tag.
  TSTypeParameterDeclaration: (printing, node) =>
    `<${printList(printing, node, 'params')}${children(node, 'params').length === 1 ? ',' : ''}>`,
  TSTypeParameter: (printing, node) =>
    typeof node.name === 'string' ? node.name : print(printing, child(node, 'name')),
  ...Object.fromEntries(
    [
      'any',
      'bigint',
      'boolean',
      'never',
      'null',
      'number',
      'object',
      'string',
      'symbol',
      'undefined',
      'unknown',
      'void',
    ].map((word): [string, Printer] => [`TS${word[0].toUpperCase()}${word.slice(1)}Keyword`, () => word]),
  ),

  JSXElement: (printing, node) =>
    print(printing, child(node, 'openingElement')) +
    printJsxChildren(printing, node) +
    print(printing, child(node, 'closingElement')),
  JSXOpeningElement: (printing, node) => {
    const attributes = children(node, 'attributes').map((attribute) => ` ${print(printing, attribute)}`);
    // Type arguments belong directly behind the name, before the first attribute.
    const name = print(printing, child(node, 'name')) + print(printing, child(node, 'typeArguments'));
    return `<${name}${attributes.join('')}${node.selfClosing ? ' /' : ''}>`;
  },
  JSXClosingElement: (printing, node) => `</${print(printing, child(node, 'name'))}>`,
  JSXFragment: (printing, node) => `<>${printJsxChildren(printing, node)}</>`,
  JSXIdentifier: (_, { name }) => String(name),
  JSXNamespacedName: (printing, node) =>
    `${print(printing, child(node, 'namespace'))}:${print(printing, child(node, 'name'))}`,
  JSXMemberExpression: (printing, node) =>
    `${print(printing, child(node, 'object'))}.${print(printing, child(node, 'property'))}`,
  // The raw text comes first because entities such as `&amp;` are decoded in the value, and
  // writing that could change the meaning.
  JSXText: (_, { raw, value }) => String(raw ?? value),
  JSXAttribute: (printing, node) => {
    const value = child(node, 'value');
    // Without a value the name stands alone, with no equals sign, which JSX reads as true.
    return print(printing, child(node, 'name')) + (value ? `=${print(printing, value)}` : '');
  },
  JSXExpressionContainer: (printing, node) => `{${print(printing, child(node, 'expression'))}}`,
  JSXSpreadAttribute: (printing, node) => `{...${print(printing, child(node, 'argument'))}}`,
  JSXSpreadChild: (printing, node) => `{...${print(printing, child(node, 'expression'))}}`,
  JSXEmptyExpression: () => '',
};

function printList(printing: Printing, node: SyntaxNode, field: string, separator = ', '): string {
  return children(node, field)
    .map((each) => print(printing, each))
    .join(separator);
}

/** On one line while that is short, otherwise each on its own. */
function printItems(
  printing: Printing,
  items: readonly SyntaxNode[],
  [open, close]: string[],
  padding: string,
): string {
  if (!items.length) return open + close;
  const line = items.map((item) => print(printing, item)).join(', ');
  // The limit counts the items and the commas between them, but not brackets, padding or what
  // precedes them on the line. Items of 30 and 28 characters make 60 with the separator and still
  // fit. An item that itself broke into lines forces its container to break as well.
  if (line.length <= 60 && !line.includes('\n')) return open + padding + line + padding + close;
  const indentation = `${printing.indentation}  `;
  // The items are printed a second time because the first attempt used the outer indentation;
  // nested objects that break must line up one level further in.
  const lines = items.map((item) => indentation + print({ ...printing, indentation }, item));
  return `${open}\n${lines.join(',\n')}\n${printing.indentation}${close}`;
}

/** The white space between them says how far in each line begins. */
function printJsxChildren(printing: Printing, node: SyntaxNode): string {
  // Changes from child to child, as JSX text may begin a new line between two elements.
  let { indentation } = printing;
  let text = '';
  for (const each of children(node, 'children')) {
    const printed = print({ ...printing, indentation }, each);
    text += printed;
    // Text that ends in a line break and four spaces makes four spaces the base for the next
    // sibling, so a long object in its attributes puts its entries at six. Text that doesn't end
    // that way, such as words within a line, leaves the indentation as it was.
    if (each.type === 'JSXText') indentation = /\n([ \t]*)$/.exec(printed)?.[1] ?? indentation;
  }
  return text;
}

function quoted(text: string, quote: string): string {
  // Backslashes must be doubled first; otherwise those added before the quotes would be doubled
  // too and the quote would end the text. In single quotes, `it's` becomes `it\'s`.
  const escaped = text.replaceAll('\\', '\\\\').replaceAll(quote, `\\${quote}`);
  // Quoted texts can't run over a line end, so breaks are written as escapes.
  return quote + escaped.replaceAll('\n', '\\n').replaceAll('\r', '\\r') + quote;
}
