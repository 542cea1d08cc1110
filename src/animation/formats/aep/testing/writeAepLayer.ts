/*
 * Plans one layer as a chunk tree: a descriptor of fixed offsets, an optional name and a group
 * with the layer's properties. Tests give seconds, factors and names of switches, which are turned
 * here into the counts, percentages and bits of the file. The result goes among the layers of
 * writeAepComposition, with which it shares the timebase.
 */
import { type AepList, type AepNode, list, record, text, textFields } from './AepNode';
import { timebase } from './writeAepItems';

interface LayerPlan {
  id: number;
  name?: string;
  /** The name in its old place, where it has 32 bytes. */
  shortName?: string;
  sourceId?: number;
  kind?: keyof typeof kinds;
  /** Seconds. */
  startTime?: number;
  /** Seconds since that start, like the next one. */
  inPoint?: number;
  outPoint?: number;
  stretch?: number;
  parentId?: number;
  blendMode?: number;
  matteType?: number;
  matteLayerId?: number;
  /** All that is switched on. */
  switches?: readonly (keyof typeof switches)[];
  /** What `writeAepGroup` and its like give. */
  properties?: readonly AepNode[][];
  /** Files of older versions have a shorter descriptor. */
  descriptorLength?: number;
}

export function writeAepLayer(plan: LayerPlan): AepList {
  const { startTime = 0, inPoint = 0, outPoint = 2, stretch = 1, properties = [] } = plan;
  const { descriptorLength = 164, switches: chosen = ['enabled', 'effects'] } = plan;
  // Three pairs of value and timebase, eight bytes apart from offset 12. An inPoint of 0.5 puts
  // 1200 at byte 20 and 2400 at byte 24.
  const times = [startTime, inPoint, outPoint].flatMap(
    (time, place) =>
      [
        [12 + 8 * place, 'i32', time * timebase],
        [16 + 8 * place, 'u32', timebase],
      ] as const,
  );
  // Adds up the masks of the chosen switches for each of the three flag bytes. The default pair
  // gives 0, 0 and 1 + 4 = 5. A switch must be named once at most, since a repeated mask would be
  // added again and set other bits.
  const flags = [37, 38, 39].map((offset) => {
    const masks = chosen.map((name) => switches[name]).filter(([place]) => place === offset);
    return [offset, 'u8', masks.reduce((sum, [, mask]) => sum + mask, 0)] as const;
  });
  // The matte layer's id takes bytes 160 to 163, so a shorter descriptor has to go without it. The
  // parent's id ends at byte 135, so no length below 136 will do.
  const descriptor = record('ldta', descriptorLength, [
    [0, 'u32', plan.id],
    [8, 'i32', stretch * 100],
    ...times,
    ...flags,
    [40, 'u32', plan.sourceId ?? 0],
    ...textFields(64, plan.shortName ?? ''),
    [99, 'u8', plan.blendMode ?? 2],
    [107, 'u8', plan.matteType ?? 0],
    [108, 'u32', 100],
    [131, 'u8', plan.kind ? kinds[plan.kind] : 0],
    [132, 'u32', plan.parentId ?? 0],
    ...(descriptorLength < 164 ? [] : [[160, 'u32', plan.matteLayerId ?? 0] as const]),
  ]);
  const name = plan.name === undefined ? [] : [text('Utf8', plan.name)];
  // Each property is a run of sibling chunks, its name and then its content; flattening puts those
  // runs one after another in the group.
  return list('Layr', descriptor, ...name, list('tdgp', ...properties.flat()));
}

/**
 * A layer without a kind is written as 0.
 */
const kinds = { light: 1, camera: 2, text: 3, shape: 4 };

/**
 * The byte of the descriptor that holds the switch, and its bit in that byte.
 */
const switches = {
  guide: [37, 2],
  adjustment: [38, 2],
  threeD: [38, 4],
  null: [38, 128],
  enabled: [39, 1],
  effects: [39, 4],
  motionBlur: [39, 8],
  locked: [39, 32],
  collapseTransform: [39, 128],
} as const;
