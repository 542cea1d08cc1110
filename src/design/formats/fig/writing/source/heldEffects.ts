import { isDeepEqual } from '#basics';
import type { DesignNode } from '#design/scene';
import { convertFigEffects } from '../../reading/readPaints';
import type * as Fig from '../../schema/FigRecords';

/** The effects of a layer's record that it still has, with all that the studio doesn't model of them. */
export function heldEffects({ source, effects }: Pick<DesignNode, 'source' | 'effects'>): readonly Fig.Effect[] {
  const { effects: inRecord }: Fig.NodeChange = source.fig.rawNodeFields; // kept as it was read
  if (!inRecord) return none;
  const known = answers.get(effects);
  if (known && known.inRecord === inRecord) return known.held;
  const read = convertFigEffects(inRecord);
  const held = inRecord.filter((_, k) => effects.some((each) => isDeepEqual(each, read[k])));
  answers.set(effects, { inRecord, held });
  return held;
}

const none: readonly never[] = [];
const answers = new WeakMap<
  DesignNode['effects'],
  { readonly inRecord: readonly Fig.Effect[]; readonly held: readonly Fig.Effect[] }
>();
