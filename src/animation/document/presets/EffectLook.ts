/** A set of effects that is put on a layer at once and moves over the time that the layer shows. It is made for a layer about 96 pixels across. */
export interface EffectLook {
  id: string;
  label: string;
  /** Effect types with their values; what is not named takes the catalogue's default. */
  steps: readonly (readonly [type: string, values: Readonly<Record<string, LookValue>>])[];
}

/** A value that stands still, or the values from which and to which a number goes, with or without one half way. */
export type LookValue = number | string | readonly [number, number] | readonly [number, number, number];
