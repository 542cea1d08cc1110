/** One effect type: what it is called and which parameters it has. Texts are Russian and translated when shown. */
export interface EffectDefinition {
  /** What a `LayerEffect` stores. */
  type: string;
  label: string;
  category: string;
  description: string;
  /** In the order in which editors show them. */
  parameters: readonly EffectParameterDefinition[];
  /** The name of the same effect in After Effects; its label when absent. */
  aeName?: string;
}

export type EffectParameterDefinition = NumberParameterDefinition | ColorParameterDefinition;

/** A number; it may carry keys. */
export interface NumberParameterDefinition<Key = string> {
  kind: 'number';
  key: Key;
  label: string;
  defaultValue: number;
  min: number;
  max: number;
  /** By how much editors change the value. */
  step: number;
  /** Shown after the value; empty when it has none. */
  unit: EffectUnit;
}

/** A colour: "#" and six hexadecimal digits. It never carries keys. */
export interface ColorParameterDefinition<Key = string> {
  kind: 'color';
  key: Key;
  label: string;
  defaultValue: string;
}

export type EffectUnit = '' | 'px' | '%' | '°' | 'EV';
