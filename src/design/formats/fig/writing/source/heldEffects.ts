import { isDeepEqual } from '#basics';
import type { DesignNode } from '#design/scene';
import { convertFigEffects } from '../../reading/readPaints';
import type * as Fig from '../../schema/FigRecords';

/** The effects of a layer's record that it still has, with all that the studio doesn't model of them. */
export function heldEffects({ source, effects }: Pick<DesignNode, 'source' | 'effects'>): readonly Fig.Effect[] {
  const { effects: said }: Fig.NodeChange = source.fig.rawNodeFields; // kept as it was read
  if (!said) return none;
  const known = answers.get(effects);
  if (known && known.said === said) return known.held;
  const read = convertFigEffects(said);
  const held = said.filter((_, k) => effects.some((each) => isDeepEqual(each, read[k])));
  answers.set(effects, { said, held });
  return held;
}

const none: readonly never[] = [];
const answers = new WeakMap<
  DesignNode['effects'],
  { readonly said: readonly Fig.Effect[]; readonly held: readonly Fig.Effect[] }
>();
