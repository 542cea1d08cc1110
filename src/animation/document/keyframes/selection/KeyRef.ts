import type { AnimatableProperty } from '../../project/AnimationProject';

/** Names one key of a layer's property. */
export interface KeyRef {
  layerId: string;
  property: AnimatableProperty;
  id: string;
  effectId?: undefined;
}

/** Names one key of a parameter of one of a layer's effects. */
export interface EffectKeyRef {
  layerId: string;
  effectId: string;
  parameter: string;
  id: string;
  property?: undefined;
}

/** Names any key of a layer. A selection is a list of these. */
export type AnyKeyRef = KeyRef | EffectKeyRef;

/** The reference as text, for maps, sets and element keys. */
export function keyRefString(ref: AnyKeyRef): string {
  return `${trackRefString(ref)}:${ref.id}`;
}

/** The track of the key as text. */
export function trackRefString(ref: AnyKeyRef): string {
  return `${ref.layerId}:${ref.property ?? `${ref.effectId}:${ref.parameter}`}`;
}

/** Whether both name the same key; without a key there is none to be the same. */
export function sameKeyRef(a: AnyKeyRef | null | undefined, b: AnyKeyRef | null | undefined): boolean {
  return !!a && !!b && keyRefString(a) === keyRefString(b);
}

/** The references without repeats, in the order in which they came first. */
export function uniqueKeyRefs<Ref extends AnyKeyRef>(refs: readonly Ref[]): Ref[] {
  return [...new Map(refs.map((ref) => [keyRefString(ref), ref])).values()];
}
