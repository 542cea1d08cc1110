import type { AnimatableProperty, AnimationProject } from '#animation/document';

/** An open edit of one track in a graph. Each step is worked out from `view`, the edited composition as it was when it began. */
export type GraphEdit = GraphTarget & {
  view: AnimationProject;
  compositionId: string | null;
  /** Seconds; where the playhead was. */
  time: number;
};

export type GraphTarget = { layerId: string } & (
  | { kind: 'property'; property: AnimatableProperty }
  | { kind: 'effect'; effectId: string; parameter: string }
);
