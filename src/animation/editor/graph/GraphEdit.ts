import type { AnimatableProperty, AnimationProject } from '#animation/document';

/** An open edit of one track in a graph, with the project and the time as they were when it began. */
export type GraphEdit = GraphTarget & {
  document: AnimationProject;
  compositionId: string | null;
  time: number;
};

export type GraphTarget = { layerId: string } & (
  | { kind: 'property'; property: AnimatableProperty }
  | { kind: 'effect'; effectId: string; parameter: string }
);
