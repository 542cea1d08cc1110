import { parseAst } from 'vite';

interface ShownText {
  text: string;
  line: number;
  /** It stands in an element or goes to a shared piece without a `translate`. */
  isUnfinished?: true;
}

/** Every Cyrillic text in the code, and what is handed to `translate` in any language. Values that are put into a text stand as "{}". */
export function shownTexts(code: string, lang: 'ts' | 'tsx'): ShownText[] {
  const texts: ShownText[] = [];
  const translated = new Set<SyntaxNode>();
  const unfinished = new Set<SyntaxNode>();
  const pieces = new Set([...code.matchAll(pieceImports)].flatMap(([, names]) => names.match(/\w+/g)));

  function visit(node: SyntaxNode): void {
    if (isSearchWords(node) || bringsAllLanguages(node)) return;
    for (const value of translatedValues(node)) translated.add(value);
    for (const value of finalValues(node, pieces)) unfinished.add(value);
    const parts = textParts(node);
    if (parts) {
      const text = parts.map((part) => (typeof part === 'string' ? part : '{}')).join('');
      const letters = translated.has(node) ? /\p{L}/u : /\p{Script=Cyrillic}/u;
      const line = code.slice(0, node.start).split('\n').length;
      if (letters.test(text))
        texts.push({ text: text.trim(), line, ...(unfinished.has(node) && { isUnfinished: true }) });
    }
    for (const child of parts ?? childrenOf(node)) if (isNode(child)) visit(child);
  }

  visit(parseAst(code, { lang }) as unknown as SyntaxNode); // its own types leave out JSX and TypeScript
  return texts;
}

const pieceImports = /import \{([^}]*)\} from '(?:#platform\/ui|[./]+\/pieces\/\w+)'/g;

interface SyntaxNode {
  type: string;
  start: number;
  [field: string]: unknown;
}

function isNode(value: unknown): value is SyntaxNode {
  return typeof value === 'object' && value !== null && 'type' in value && 'start' in value;
}

/** All nodes below, but for the names of a record's fields. */
function childrenOf({ key, ...fields }: SyntaxNode): SyntaxNode[] {
  return Object.values(fields).flat().filter(isNode);
}

/** What a text is put together from; nothing for a node that is no text. */
function textParts(node: SyntaxNode): (string | SyntaxNode)[] | undefined {
  if ((node.type === 'Literal' || node.type === 'JSXText') && typeof node.value === 'string') return [node.value];
  if (node.type === 'TemplateLiteral') {
    const values = node.expressions as SyntaxNode[];
    const texts = node.quasis as { value: { cooked: string } }[];
    return texts.flatMap(({ value }, k) => [value.cooked, ...values.slice(k, k + 1)]);
  }
  if (node.type !== 'BinaryExpression' || node.operator !== '+') return undefined;
  return [node.left as SyntaxNode, node.right as SyntaxNode].flatMap((side) => textParts(side) ?? [side]);
}

/** The expressions that `translate` gets from this node. */
function translatedValues(node: SyntaxNode): SyntaxNode[] {
  const isCall = node.type === 'CallExpression' && nameOf(node.callee) === 'translate';
  return isCall ? possibleValues((node.arguments as SyntaxNode[])[0]) : [];
}

/** What this node shows as it is: all between tags, and the attributes of elements and shared pieces. */
function finalValues(node: SyntaxNode, pieces: ReadonlySet<unknown>): SyntaxNode[] {
  if (node.type === 'JSXElement' || node.type === 'JSXFragment')
    return (node.children as SyntaxNode[]).flatMap(possibleValues);
  if (node.type !== 'JSXOpeningElement') return [];
  const name = nameOf(node.name);
  if (!pieces.has(name) && !/^[a-z]/.test(String(name))) return [];
  return (node.attributes as SyntaxNode[]).flatMap(({ value }) => possibleValues(value));
}

function possibleValues(expression: unknown): SyntaxNode[] {
  if (!isNode(expression)) return [];
  const { type, expression: inner, left, right, consequent, alternate } = expression;
  if (type === 'JSXExpressionContainer' || type === 'ParenthesizedExpression') return possibleValues(inner);
  if (type === 'LogicalExpression') return [left, right].flatMap(possibleValues);
  if (type === 'ConditionalExpression') return [consequent, alternate].flatMap(possibleValues);
  return [expression];
}

/** Words that only a search compares. */
function isSearchWords(node: SyntaxNode): boolean {
  return node.type === 'Property' && nameOf(node.key) === 'keywords';
}

/** A record such as { ru, en, uk } needs no row. */
function bringsAllLanguages(node: SyntaxNode): boolean {
  if (node.type !== 'ObjectExpression') return false;
  const names = (node.properties as SyntaxNode[]).map(({ key }) => nameOf(key));
  return ['ru', 'en', 'uk'].every((language) => names.includes(language));
}

function nameOf(node: unknown): unknown {
  return isNode(node) ? (node.name ?? node.value) : undefined;
}
