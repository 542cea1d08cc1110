/*
 * Finds out whether letters that a text's fonts lack may still arrive, and asks the shared
 * `fontResolver` for them on the way. Missing code points are grouped by the kind of fallback that
 * they need. Each group leads to demands for remote faces of the text's own fonts and then one for
 * fallback fonts, and the states of these demands decide between "pending" and "exhausted". Emoji
 * have an entry of their own, which asks but reports nothing back.
 */
import type { DesignNode } from '#design/scene';
import { displayedCharacters } from '../displayed/displayedText';
import { EMOJI_FONT_FAMILY, type FallbackKind } from '../fonts/fallbacks/fallbackSpec';
import { fallbackKind, languageAt, writtenLanguage } from '../fonts/fallbacks/scripts';
import { fontKeysOfTextNode } from '../fonts/fontKeys';
import { coverageDemand, type FontDemand, remoteCoverageDemand } from '../fonts/resolving/FontDemand';
import { fontManager, fontResolver } from '../fonts/sharedFonts';
import { hasEmoji } from '../measure/emojiAt';
import type { FontsSettled, NodeFontReadiness } from './faceReadiness';

/** Whether anything can still bring the letters that no font of a text has. What can is asked for. */
export function coverageReadiness(
  node: DesignNode,
  missing: readonly number[],
  onSettled?: FontsSettled,
): NodeFontReadiness {
  if (!missing.length) return 'ready';
  const scripts = missingByScript(node, new Set(missing));
  let isWaiting = false;
  for (const [kind, characters] of scripts) {
    const demands = [...remoteDemands(node, characters), coverageDemand(kind, characters)];
    // The check stands before `||` so that each script is asked for even if an earlier one is
    // already waiting. Within a script, `some` stops at the first awaited demand, so fallback
    // fonts are asked for only when no remote face is being waited for.
    isWaiting = demands.some((demand) => isAwaited(node, demand, onSettled)) || isWaiting;
  }
  return isWaiting ? 'pending' : 'exhausted';
}

/** Asks for emoji where some font may have black ones or letters in their place, which show until they have come. */
export function askForEmoji(node: DesignNode, onSettled?: FontsSettled): void {
  if (!hasEmoji(node.text) || fontManager.isStyleLoaded(EMOJI_FONT_FAMILY, 'Regular')) return;
  // The demand names just the variation selector U+FE0F, so it is the same for every text with
  // emoji.
  isAwaited(node, coverageDemand('emoji', ['\uFE0F']), onSettled);
}

/** What has been found and didn't help isn't asked for again. */
function isAwaited(node: DesignNode, demand: FontDemand, onSettled?: FontsSettled): boolean {
  // The state is read before asking, so a demand made just now counts as awaited. For missing
  // letters, "loaded" means that the font came and they are still missing, so the demand is marked
  // exhausted.
  const { state } = fontResolver.state(demand);
  if (state === 'idle') fontResolver.demandForNode(demand, node.id, onSettled);
  if (state === 'loaded') fontResolver.exhaust(demand);
  return state === 'idle' || state === 'loading';
}

function remoteDemands(node: DesignNode, characters: readonly string[]): FontDemand[] {
  return fontKeysOfTextNode(node)
    .filter(({ family, style }) => fontManager.remoteStyleNeedsCoverage(family, style, characters))
    .map(({ family, style }) => remoteCoverageDemand(family, style, characters));
}

function missingByScript(node: DesignNode, missing: ReadonlySet<number>): Map<FallbackKind, string[]> {
  const scripts = new Map<FallbackKind, string[]>();
  const written = writtenLanguage(node.text);
  for (const { character, sourceIndex } of displayedCharacters(node)) {
    if (!missing.has(character.codePointAt(0) ?? 0)) continue;
    // What is displayed can differ from what was typed, so the language is looked up by the place
    // in the source, and that of the whole text is used where there is none.
    const kind = fallbackKind(character, languageAt(node, sourceIndex) ?? written);
    // Characters without a fallback kind are dropped. If none has one, the map stays empty and the
    // answer is "exhausted".
    if (kind) scripts.set(kind, [...(scripts.get(kind) ?? []), character]);
  }
  return scripts;
}
