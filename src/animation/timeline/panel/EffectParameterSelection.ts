/** The parameter that is edited. The owner knows which of its keys is selected. */
export interface EffectParameterSelection {
  layerId: string;
  effectId: string;
  parameter: string;
}
