import type { TimelineViewState } from '../TimelineViewState';

/** Whether both show the same part of the timeline in the same way. */
export function sameView(a: TimelineViewState, b: TimelineViewState | null | undefined): boolean {
  return !!b && fields.every((field) => a[field] === b[field]);
}

const fields = [
  'zoom',
  'centerTime',
  'scrollTop',
  'mode',
  'property',
  'effectId',
  'effectParameter',
  'curveOpen',
] as const satisfies readonly (keyof TimelineViewState)[];
