import { readdirSync, readFileSync } from 'node:fs';
import { parseAst } from 'vite';
import { projectFolder } from '../packages.js';

/**
 * Leaves of each icon only the weights in which the studio shows it. The package brings six.
 * @returns {import('vite').Plugin}
 */
export function iconsPlugin() {
  /** @type {string} */
  let code;
  return {
    name: 'icons',
    apply: 'build',
    buildStart() {
      const files = readdirSync(`${projectFolder}src`, { recursive: true, encoding: 'utf8' });
      const components = files.filter((path) => path.endsWith('.tsx') || path.endsWith('.ts'));
      code = components.map((path) => readFileSync(`${projectFolder}src/${path}`, 'utf8')).join('\n');
    },
    transform(source, id) {
      const [, icon] = /phosphor-icons\/react\/dist\/defs\/(\w+)\.es\.js/.exec(id) ?? [];
      return icon && keepWeights(source, weightsOf(icon, code));
    },
  };
}

/**
 * An icon that is handed on as a value may be shown in each of the three weights.
 * @param {string} icon
 * @param {string} code
 */
export function weightsOf(icon, code) {
  const isValue = new RegExp(`(?<!^import [^;]*|<)\\b${icon}Icon\\b`, 'm').test(code);
  const tags = code.match(new RegExp(`<${icon}Icon\\b[^]*?/>`, 'g')) ?? [];
  return ['regular', 'fill', 'bold'].filter(
    (weight) => weight === 'regular' || isValue || tags.some((tag) => tag.includes(weight)),
  );
}

/**
 * @param {string} source
 * @param {readonly string[]} weights
 */
function keepWeights(source, weights) {
  const [map] = parseAst(source).body.flatMap((statement) =>
    statement.type === 'VariableDeclaration' ? statement.declarations.map(({ init }) => init) : [],
  );
  if (map?.type !== 'NewExpression' || map.arguments[0]?.type !== 'ArrayExpression') return undefined;
  const rows = map.arguments[0].elements.filter(
    (row) =>
      row?.type === 'ArrayExpression' &&
      row.elements[0]?.type === 'Literal' &&
      weights.includes(String(row.elements[0].value)),
  );
  const { start, end } = map.arguments[0];
  const kept = rows.map((row) => row && source.slice(row.start, row.end)).join(', ');
  return `${source.slice(0, start)}[${kept}]${source.slice(end)}`;
}
