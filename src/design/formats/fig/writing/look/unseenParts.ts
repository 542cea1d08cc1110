import { isDeepEqual } from '#basics';
import type { DesignNode } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { encodeKeptRawValue } from '../source/encodeKeptRawValue';
import { staleOf } from '../source/staleFields';

type Field = 'fillPaints' | 'strokePaints' | 'effects';
type Part<Of extends Field> = NonNullable<Fig.NodeChange[Of]>[number];

/**
 * A layer's paints or effects with what files say of them beyond what the studio models: how a picture is adjusted, which variables a shadow
 * follows. They were edited, but that wasn't. A layer in an instance has it from the one that it follows.
 */
export function withUnseenParts<Of extends Field>(
  context: FigWriteContext,
  node: DesignNode,
  field: Of,
  written: readonly Part<Of>[],
): Part<Of>[] {
  // What holds goes back as it was in any case.
  const isKept = field in node.source.fig.rawNodeFields && !staleOf(context, node).has(field);
  const before = isKept ? undefined : recordedParts(context, node, field);
  if (!before?.length || !written.length) return [...written];
  const recorded = encodeKeptRawValue(context, before);
  const sources = sourcesOf(written, recorded);
  return written.map((part, k) => {
    const known = sources[k];
    if (!known) return part;
    const image = imageOf(known);
    return { ...unseenParts(field, known, part), ...part, ...(image && { image }) };
  });
}

/** Which recorded part each one comes from. What nobody edited finds its own first, for others may have been added or taken away before it. */
function sourcesOf<Of extends Field>(written: readonly Part<Of>[], recorded: readonly Part<Of>[]) {
  const free = new Set(recorded);
  const sources = written.map((): Part<Of> | undefined => undefined);
  for (const isAlike of [saysTheSame, isSameThing])
    for (const staysInPlace of [true, false])
      for (const [k, part] of written.entries()) {
        const candidates = staysInPlace ? recorded.slice(k, k + 1) : recorded;
        const source = sources[k] ?? candidates.find((each) => free.has(each) && isAlike(each, part));
        sources[k] = source;
        if (source) free.delete(source);
      }
  return sources;
}

function recordedParts<Of extends Field>(
  { graph, remembered }: FigWriteContext,
  node: DesignNode,
  field: Of,
): readonly Part<Of>[] | undefined {
  const override = remembered.overrides.get(node.id)?.[field];
  if (override) return override;
  const visited = new Set<DesignNode>();
  for (
    let each: DesignNode | undefined = node;
    each && !visited.has(each);
    each = graph.getNode(each.componentId ?? '')
  ) {
    const parts = each.source.fig.rawNodeFields[field];
    if (parts) return parts as readonly Part<Of>[]; // kept as it was read
    visited.add(each);
  }
  return undefined;
}

function isSameThing(known: Fig.Paint | Fig.Effect, part: Fig.Paint | Fig.Effect): boolean {
  return known.type === part.type && isDeepEqual(imageOf(known)?.hash, imageOf(part)?.hash);
}

/** Files leave out what has its usual value. */
function saysTheSame(known: Fig.Paint | Fig.Effect, part: Fig.Paint | Fig.Effect): boolean {
  const isKept = ([name, value]: [string, unknown]) =>
    name === 'image' || !(name in known) || isDeepEqual(Reflect.get(known, name), value);
  return isSameThing(known, part) && Object.entries(part).every(isKept);
}

function imageOf(part: Fig.Paint | Fig.Effect): Fig.Image | undefined {
  return 'image' in part ? part.image : undefined;
}

/** What the studio would say itself of a paint. */
const seenOfPaints: ReadonlySet<string> = new Set<keyof Fig.Paint>([
  'transform',
  'stops',
  'imageScaleMode',
  'sourceNodeId',
  'scale',
  'spacing',
  'patternSpacing',
  'patternTileType',
  'verticalAlignment',
  'horizontalAlignment',
  'noiseType',
  'noiseSize',
  'density',
]);

/** Grain has settings that are called like those of a paint, but the studio doesn't model them. */
const seenOfEffects: ReadonlySet<string> = new Set<keyof Fig.Effect>(['showShadowBehindNode']);

/** A variable holds as long as nobody gives another value to what follows it. */
const followers: Readonly<Record<string, string>> = {
  colorVar: 'color',
  opacityVar: 'opacity',
  stopsVar: 'stops',
  radiusVar: 'radius',
  spreadVar: 'spread',
  xVar: 'offset',
  yVar: 'offset',
};

function unseenParts(field: Field, known: Fig.Paint | Fig.Effect, part: Fig.Paint | Fig.Effect): object {
  const seen = field === 'effects' ? seenOfEffects : seenOfPaints;
  const holds = ([name]: [string, unknown]) => {
    const follower = followers[name];
    return !seen.has(name) && (!follower || isDeepEqual(Reflect.get(known, follower), Reflect.get(part, follower)));
  };
  return Object.fromEntries(Object.entries(known).filter(holds));
}
