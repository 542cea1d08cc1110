import { formatVariantName, parseVariantName } from '#design/formats';
import { type ComponentPropertyDefinition, type DesignNode, escapeRegExp, newPropertyId } from '#design/scene';

export type VariantValues = Readonly<Record<string, string>>;

export function variantProperties({ componentPropertyDefinitions }: DesignNode): ComponentPropertyDefinition[] {
  return componentPropertyDefinitions.filter(({ type }) => type === 'VARIANT');
}

/** A value for each property of the set; empty where the variant has none. */
export function valuesOf(variant: DesignNode, set: DesignNode): Record<string, string> {
  return Object.fromEntries(
    variantProperties(set).map(({ name }) => [name, variant.componentPropertyValues[name] ?? '']),
  );
}

/** What the name of a variant says. The properties that are known can have any signs in their names. */
export function readVariantName(text: string, known: readonly ComponentPropertyDefinition[]): Record<string, string> {
  // "a=b" comes before "a".
  const names = known.map(({ name }) => escapeRegExp(name)).sort((a, b) => b.length - a.length);
  const [before, ...parts] = text.split(new RegExp(`(?:^|,)\\s*(${names.join('|')})\\s*=`));
  const pairs = parts.flatMap((part, k) => (k % 2 ? pairsOf(parts[k - 1], part) : []));
  return before.trim() || pairs.length < known.length ? parseVariantName(text) : Object.fromEntries(pairs);
}

/** A value that says "Hover, Size=Large" brings a property along that the set didn't have. */
function pairsOf(name: string, text: string): string[][] {
  const [value, ...others] = text.split(/,\s*([^,=]+)=/);
  const more = others.flatMap((part, k) => (k % 2 ? [[others[k - 1].trim(), part.trim()]] : []));
  return [[name, value.trim()], ...more];
}

export interface InferredVariants {
  readonly definitions: ComponentPropertyDefinition[];
  /** For each component. */
  readonly values: VariantValues[];
  readonly names: string[];
}

/** The properties that the names of components say: "Button/Primary/Large", or "Size=Large, State=Hover". */
export function inferVariants(names: readonly string[]): InferredVariants | null {
  return fromPaths(names) ?? fromPairs(names);
}

function fromPaths(names: readonly string[]): InferredVariants | null {
  const paths = names.map((name) => name.split('/').map((part) => part.trim()));
  const depth = paths[0].length - 1;
  if (!depth || paths.some((path) => path.length - 1 !== depth)) return null;
  const properties = Array.from({ length: depth }, (_, k) => (k ? `Property ${k + 1}` : 'Variant'));
  const values = paths.map(([, ...path]) => Object.fromEntries(path.map((value, k) => [properties[k], value])));
  return { definitions: definitionsOf(properties, values), values, names: paths.map(([, ...path]) => path.join(', ')) };
}

function fromPairs(names: readonly string[]): InferredVariants | null {
  const read = names.map(parseVariantName);
  if (read.some((pairs) => !Object.keys(pairs).length)) return null;
  const properties = [...new Set(read.flatMap((pairs) => Object.keys(pairs)))];
  const values = read.map((pairs) => Object.fromEntries(properties.map((name) => [name, pairs[name] ?? ''])));
  return { definitions: definitionsOf(properties, values), values, names: values.map(formatVariantName) };
}

function definitionsOf(properties: readonly string[], values: readonly VariantValues[]): ComponentPropertyDefinition[] {
  return properties.map((name) => {
    const variantOptions = [...new Set(values.map((each) => each[name]))];
    return { id: newPropertyId(), name, type: 'VARIANT', defaultValue: variantOptions[0] ?? '', variantOptions };
  });
}
