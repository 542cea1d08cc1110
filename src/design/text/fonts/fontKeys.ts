/*
 * Walks the subtrees of some design nodes and gathers what their texts need: the fonts by family
 * and style name, or the characters shown and the fallback scripts these call for. Both paths
 * start from the same list of nodes and leave out what isn't a text. Keys are made unique for each
 * text and again across all of them.
 */
import type { DesignNode, SceneGraph } from '#design/scene';
import { displayedCharacters } from '../displayed/displayedText';
import type { FallbackKind } from './fallbacks/fallbackSpec';
import { languageAt, scriptOfCharacter } from './fallbacks/scripts';
import { fontStyleName } from './fontStyles';

export const DEFAULT_FONT_FAMILY = 'Inter';

/** One font of a family, by the name of its style. */
export interface FontKey {
  readonly family: string;
  readonly style: string;
}

/** The fonts that a text asks for, each once. */
export function fontKeysOfTextNode(node: DesignNode): FontKey[] {
  if (node.type !== 'TEXT') return [];
  const { fontWeight, italic, styleRuns } = node;
  const fontFamily = node.fontFamily || DEFAULT_FONT_FAMILY;
  if (!styleRuns.length) return [{ family: fontFamily, style: fontStyleName(fontWeight || 400, italic) }];
  // The empty object stands for the node's own style, so its font is always among the keys, even
  // if the runs cover the whole text. A run overrides just the fields it sets: `{ fontWeight: 700
  // }` keeps the node's family and slant.
  const faces = [{}, ...styleRuns.map(({ style }) => style)].map((style) => ({
    fontFamily,
    fontWeight,
    italic,
    ...style,
  }));
  return distinctKeys(
    faces.map((face) => ({ family: face.fontFamily, style: fontStyleName(face.fontWeight || 400, face.italic) })),
  );
}

export function fontKeysOfNodes(graph: SceneGraph, nodeIds: Iterable<string>): [family: string, style: string][] {
  const keys = nodesBelow(graph, nodeIds).flatMap(fontKeysOfTextNode);
  return distinctKeys(keys).map(({ family, style }) => [family, style]);
}

/** What some layers ask of fonts. */
export function fontsUsedByNodes(
  graph: SceneGraph,
  nodeIds: Iterable<string>,
): { characters: string; nodes: DesignNode[]; scripts: FallbackKind[] } {
  const nodes = nodesBelow(graph, nodeIds);
  const characters = new Set<string>();
  const scripts = new Set<FallbackKind>();
  for (const node of nodes) {
    if (node.type !== 'TEXT') continue;
    for (const { character, sourceIndex } of displayedCharacters(node)) {
      characters.add(character);
      const script =
        scriptOfCharacter(character, languageAt(node, sourceIndex)) ?? (foreign.test(character) ? 'other' : null);
      if (script) scripts.add(script);
    }
  }
  return { characters: [...characters].join(''), nodes, scripts: [...scripts] };
}

/** Letters that the studio's own fonts lack. */
const foreign = /(?=\p{L})[^\p{sc=Latin}\p{sc=Cyrillic}\p{sc=Greek}\p{sc=Common}\p{sc=Inherited}]/u;

function distinctKeys(keys: readonly FontKey[]): FontKey[] {
  // The zero character keeps family and style apart, so "A B" with "C" can't pass for "A" with "B
  // C". Keys stay in the order in which they first came.
  return [...new Map(keys.map((key) => [`${key.family}\0${key.style}`, key])).values()];
}

function nodesBelow(graph: SceneGraph, nodeIds: Iterable<string>): DesignNode[] {
  // An id that the graph doesn't know adds nothing.
  return [...nodeIds].flatMap((id) => {
    const node = graph.getNode(id);
    return node ? [node, ...graph.flattenTree(id).map((entry) => entry.node)] : [];
  });
}
