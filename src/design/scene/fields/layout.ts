/*
 * Rows for how a frame arranges its children. Nearly all of them have the influence `flow`, which
 * sets auto layout going without counting as a move within the tree. Distances and grid tracks
 * also scale with the node.
 */
import type { GridTrack } from '../layout/GridTrack';
import { cloneEach } from '../nodes/cloneRecords';
import { type FieldRows, plain } from './FieldRow';
import { scaleParts, times } from './scaling';

const ofFrame = { ...plain, instances: 'instance', layout: 'flow' } as const;
const distance = { ...ofFrame, scale: times, variable: 'FLOAT' } as const;
const tracks = { ...ofFrame, copy: cloneEach, scale: scaleTracks, isAlwaysThere: true } as const;

/** How a frame lays out what it holds. */
export const layout = {
  layoutMode: ofFrame,
  layoutDirection: ofFrame,
  layoutWrap: ofFrame,
  primaryAxisAlign: ofFrame,
  counterAxisAlign: ofFrame,
  counterAxisAlignContent: { ...ofFrame, instances: 'always' },
  primaryAxisSizing: ofFrame,
  counterAxisSizing: ofFrame,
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
  strokesIncludedInLayout: ofFrame,
  itemReverseZIndex: { ...ofFrame, layout: null },
} satisfies Partial<FieldRows>;

function scaleTracks(tracks: readonly GridTrack[], factor: number): GridTrack[] {
  // Only a `FIXED` track holds a length: at factor 2 its value of 100 becomes 200. Tracks of other
  // sizing get a plain copy, so the result shares no track with the given list.
  return tracks.map((track) => (track.sizing === 'FIXED' ? scaleParts(track, factor, 'value') : { ...track }));
}
