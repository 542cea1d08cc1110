/*
 * Reports, for the texts among some layers, which of their fonts are loaded and what stands in for
 * the others. Text nodes are first grouped by family and style, so that each pair is judged once
 * however many layers use it. `fontFaceStatus` then asks the font manager about each pair, and the
 * answer holds for what is loaded at that moment.
 */
import type { SceneGraph } from '#design/scene';
import { DEFAULT_FONT_FAMILY, fontKeysOfTextNode, fontsUsedByNodes } from './fontKeys';
import type { createFontManager } from './manager/createFontManager';
import type { FontSource } from './manager/FontFile';
import { fontManager } from './sharedFonts';

/**
 * Just the lookups that the report needs, so that a caller can pass its own in place of the shared
 * manager.
 */
type Fonts = Pick<
  ReturnType<typeof createFontManager>,
  'isLoaded' | 'isStyleLoaded' | 'loadedFontSource' | 'unavailableReason'
>;

/** How some layers show one of the fonts that they ask for. */
export interface FontFaceStatus {
  readonly family: string;
  readonly style: string;
  readonly status: 'available' | 'substituted' | 'unresolved';
  readonly source: FontSource | null;
  /**
   * The face's own family if that is loaded in some form, else the default one; null if neither
   * is, or if nothing has to stand in.
   */
  readonly substituteFamily: string | null;
  /** Why the device's font can't be used. */
  readonly reason: string | null;
  /**
   * In step with `nodeNames`: the same index in both is the same layer.
   */
  readonly nodeIds: readonly string[];
  readonly nodeNames: readonly string[];
}

export interface FontFidelityReport {
  /**
   * Also true if no fonts are asked for at all.
   */
  readonly faithful: boolean;
  readonly faces: readonly FontFaceStatus[];
  /** The faces that can't be had. */
  readonly issues: readonly FontFaceStatus[];
}

/** Tells whether texts look as they were meant to. */
export function fontFidelityReport(
  graph: SceneGraph,
  nodeIds: string | readonly string[],
  fonts: Fonts = fontManager,
): FontFidelityReport {
  const users = new Map<
    string,
    Pick<FontFaceStatus, 'family' | 'style'> & { nodeIds: string[]; nodeNames: string[] }
  >();
  // The set keeps a node that is listed twice from being counted twice.
  for (const node of new Set(fontsUsedByNodes(graph, [nodeIds].flat()).nodes)) {
    for (const { family, style } of fontKeysOfTextNode(node)) {
      const face = users.get(`${family}|${style}`) ?? { family, style, nodeIds: [], nodeNames: [] };
      face.nodeIds.push(node.id);
      face.nodeNames.push(node.name);
      users.set(`${family}|${style}`, face);
    }
  }
  const faces = [...users.values()]
    .map((face) => ({ ...face, ...fontFaceStatus(face, fonts) }))
    .sort((a, b) => a.family.localeCompare(b.family) || a.style.localeCompare(b.style));
  // Substituted faces count as issues, too, not only unresolved ones.
  const issues = faces.filter(({ status }) => status !== 'available');
  return { faithful: !issues.length, faces, issues };
}

function fontFaceStatus(
  { family, style }: Pick<FontFaceStatus, 'family' | 'style'>,
  fonts: Fonts,
): Pick<FontFaceStatus, 'status' | 'source' | 'substituteFamily' | 'reason'> {
  // A source for the exact style settles the matter; what follows is only for faces without one.
  const source = fonts.loadedFontSource(family, style);
  if (source) return { status: 'available', source, substituteFamily: null, reason: null };
  const standIn = fonts.isStyleLoaded(DEFAULT_FONT_FAMILY, 'Regular') ? DEFAULT_FONT_FAMILY : null;
  // Another style of the same family is preferred to the default font.
  const substituteFamily = fonts.isLoaded(family) ? family : standIn;
  const reason = fonts.unavailableReason(family, style);
  return { status: substituteFamily ? 'substituted' : 'unresolved', source, substituteFamily, reason };
}
