import type { DesignNode } from '#design/scene';
import { DEFAULT_FONT_FAMILY, fontKeysOfTextNode } from '../fonts/fontKeys';
import { faceDemand } from '../fonts/resolving/FontDemand';
import type { FontCallback } from '../fonts/resolving/FontResolver';
import { fontManager, fontResolver } from '../fonts/sharedFonts';

/**
 * "ready": as it should be; "substituted": in another font, since its own can't be had; "pending": fonts are being looked for; "exhausted":
 * nothing more can be done.
 */
export type NodeFontReadiness = 'ready' | 'substituted' | 'pending' | 'exhausted';

export type FontsSettled = FontCallback;

/** Whether a text's fonts are there. Those that aren't are asked for. */
export function faceReadiness(node: DesignNode, onSettled?: FontsSettled): NodeFontReadiness {
  let isWaiting = false;
  let needsSubstitute = false;
  for (const { family, style } of fontKeysOfTextNode(node)) {
    if (fontManager.isStyleLoaded(family, style)) continue;
    const demand = faceDemand(family, style, node.text);
    const { state } = fontResolver.state(demand);
    fontResolver.demandForNode(demand, node.id, onSettled);
    if (state !== 'failed' && state !== 'exhausted') isWaiting = true;
    else if (!fontManager.isLoaded(family)) needsSubstitute = true;
  }
  if (isWaiting) return 'pending';
  if (!needsSubstitute) return 'ready';
  return fontManager.isStyleLoaded(DEFAULT_FONT_FAMILY, 'Regular') ? 'substituted' : 'exhausted';
}
