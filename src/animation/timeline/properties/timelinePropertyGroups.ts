import type { AnimatableProperty } from '#animation/document';

interface PropertyGroup {
  id: string;
  /** A source text. */
  label: string;
  properties: readonly AnimatableProperty[];
}

/** The properties as the timeline and the property lists group them. */
export const timelinePropertyGroups: readonly PropertyGroup[] = [
  { id: 'transform', label: 'Transform', properties: ['x', 'y', 'scaleX', 'scaleY', 'rotation', 'opacity'] },
  { id: 'shape', label: 'Shape', properties: ['width', 'height', 'cornerRadius', 'strokeWidth'] },
  { id: 'anchor', label: 'Anchor', properties: ['anchorX', 'anchorY'] },
];
