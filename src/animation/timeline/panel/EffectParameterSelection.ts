/** The parameter that is edited, and the chosen one of its keys. */
export interface EffectParameterSelection {
  layerId: string;
  effectId: string;
  parameter: string;
  keyId?: string | null;
}
