import type { AnimatableProperty } from '../../project/AnimationProject';

/** Names one key of a layer. A selection is a list of these. */
export interface KeyRef {
  layerId: string;
  property: AnimatableProperty;
  id: string;
}

/** The reference as text, for maps, sets and element keys. */
export function keyRefString({ layerId, property, id }: KeyRef): string {
  return `${layerId}:${property}:${id}`;
}

/** Whether both name the same key; without a key there is none to be the same. */
export function sameKeyRef(a: KeyRef | null | undefined, b: KeyRef | null | undefined): boolean {
  return !!a && !!b && a.layerId === b.layerId && a.property === b.property && a.id === b.id;
}

/** The references without repeats, in the order in which they came first. */
export function uniqueKeyRefs(refs: readonly KeyRef[]): KeyRef[] {
  return [...new Map(refs.map((ref) => [keyRefString(ref), ref])).values()];
}
