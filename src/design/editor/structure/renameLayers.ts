/*
 * Works out new layer names from a pattern and leaves the layers as they are: the counters in the
 * replacement are filled in first, then the match in the old name is replaced, and a name that
 * ends up blank gives way to the one of its type.
 */
import type { DesignNode } from '#design/scene';
import { typeDisplayName } from '../shapes/layerNames';

export interface RenamePattern {
  /** A regular expression; the whole name when absent. */
  readonly match?: string;
  /** With counters: "$nn" counts up with two digits, "$NN" down. */
  readonly replacement: string;
  readonly startNumber?: number;
}

export interface RenamePreview {
  readonly names: ReadonlyMap<string, string>;
  readonly error?: 'invalid-pattern';
}

export function renamedLayers(nodes: readonly DesignNode[], pattern: RenamePattern): RenamePreview {
  const { match = '^.*$', replacement, startNumber = 1 } = pattern;
  const start = Number.isFinite(startNumber) ? Math.trunc(startNumber) : 1;
  let expression: RegExp;
  try {
    // The default pattern alone lets the dot take in line breaks, so that a name of several lines
    // goes as a whole.
    expression = new RegExp(match, match === '^.*$' ? 's' : '');
  } catch {
    return { names: new Map(), error: 'invalid-pattern' };
  }
  const nameOf = ({ name, type }: DesignNode, k: number) => {
    const counted = replacement.replace(/\$([nN]+)/g, (_, digits: string) => {
      // For three layers from 1 on, $n gives 1, 2, 3 and $N gives 3, 2, 1.
      const number = digits.startsWith('n') ? start + k : start + nodes.length - k - 1;
      return String(number).padStart(digits.length, '0');
    });
    return layerName(name.replace(expression, counted), type);
  };
  return { names: new Map(nodes.map((node, k) => [node.id, nameOf(node, k)])) };
}

/** A name is never empty. */
export function layerName(text: string, type: DesignNode['type']): string {
  return text.trim() || typeDisplayName(type);
}
