import type { DesignNode } from '#design/scene';
import { fontKeysOfTextNode } from '../fonts/fontKeys';
import { faceDemand } from '../fonts/resolving/FontDemand';
import { fontManager, fontResolver } from '../fonts/sharedFonts';

/** The families of a text that can't be had, also where its letters came with a file. Those that nobody has looked for yet are asked for. */
export function missingFonts(node: DesignNode): string[] {
  const missing = fontKeysOfTextNode(node).filter(({ family, style }) => {
    if (fontManager.isLoaded(family)) return false;
    const demand = faceDemand(family, style, node.text);
    fontResolver.demandForNode(demand, node.id);
    const { state } = fontResolver.state(demand);
    return state === 'failed' || state === 'exhausted';
  });
  return [...new Set(missing.map(({ family }) => family))];
}
