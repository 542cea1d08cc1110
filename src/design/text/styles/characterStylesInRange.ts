/*
 * Gives each character in a range its full style by laying its own fields over the text's base
 * style.
 */
import { characterStyles, type DesignNode } from '#design/scene';
import { baseTextStyle, type FullCharacterStyle } from './baseTextStyle';

/** The whole style of each character from `start` to `end`. */
export function characterStylesInRange(node: DesignNode, start: number, end: number): FullCharacterStyle[] {
  const base = baseTextStyle(node);
  const known = new Map<object, FullCharacterStyle>();
  return characterStyles(node.styleRuns, node.text.length)
    .slice(start, end)
    .map((own) => {
      // Characters whose own style is one object share one result, so changing it would change
      // them all.
      const style = known.get(own) ?? { ...base, ...own };
      known.set(own, style);
      return style;
    });
}
