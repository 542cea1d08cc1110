import type { GridTrack } from '../layout/GridTrack';
import { cloneEach } from '../nodes/cloneRecords';
import type { FieldRows } from './FieldRow';
import { scaleParts, times } from './scaling';

const plain = {
  copy: null,
  instances: 'instance',
  scale: null,
  stretches: false,
  layout: 'flow',
  text: null,
  style: null,
  variable: null,
  refers: false,
  stays: null,
} as const;
const distance = { ...plain, scale: times, variable: 'FLOAT' } as const;
const tracks = { ...plain, copy: cloneEach, scale: scaleTracks, isAlwaysThere: true } as const;

/** How a frame lays out what it holds. */
export const layout = {
  layoutMode: plain,
  layoutDirection: plain,
  layoutWrap: plain,
  primaryAxisAlign: plain,
  counterAxisAlign: plain,
  counterAxisAlignContent: { ...plain, instances: 'always' },
  primaryAxisSizing: plain,
  counterAxisSizing: plain,
  itemSpacing: distance,
  counterAxisSpacing: distance,
  paddingTop: distance,
  paddingRight: distance,
  paddingBottom: distance,
  paddingLeft: distance,
  gridTemplateColumns: tracks,
  gridTemplateRows: tracks,
  gridColumnGap: distance,
  gridRowGap: distance,
  strokesIncludedInLayout: plain,
  itemReverseZIndex: { ...plain, layout: null },
} satisfies Partial<FieldRows>;

function scaleTracks(tracks: readonly GridTrack[], factor: number): GridTrack[] {
  return tracks.map((track) => (track.sizing === 'FIXED' ? scaleParts(track, factor, 'value') : { ...track }));
}
