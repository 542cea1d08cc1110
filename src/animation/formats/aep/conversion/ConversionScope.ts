import type { Composition } from '#animation/document';
import { aepIssueMessages } from '../issues/afterEffectsReport';
import type { AepDiagnostics } from '../issues/createAepDiagnostics';
import type { AepCompositionData, AepLayerData, AepProjectData } from '../project/AepProjectData';

/** What one conversion shares, and where in the source it stands. */
export interface ConversionScope {
  source: AepProjectData;
  diagnostics: AepDiagnostics;
  /** By the After Effects identifier. Each composition is converted once, however many layers show it. */
  converted: Map<number, Composition>;
  /** The compositions around this place, each shown by a layer of the one before. */
  path: ReadonlySet<number>;
  /** The project's library. */
  nested: Composition[];
  totals: { layers: number; keys: number };
  composition: AepCompositionData;
}

export interface LayerScope extends ConversionScope {
  layer: AepLayerData;
}

type IssueCode = keyof typeof aepIssueMessages;

/** Reports what can't come over from this place, or only nearly. */
export function noteIssue(
  scope: ConversionScope & Partial<LayerScope>,
  code: IssueCode,
  { property, message = aepIssueMessages[code] }: { property?: string; message?: string } = {},
): void {
  const { diagnostics, composition, layer } = scope;
  diagnostics.add({
    code,
    message,
    severity: warnings.has(code) ? 'warning' : 'error',
    compositionId: composition.id,
    ...(layer && { layerId: layer.id }),
    ...(property !== undefined && { property }),
  });
}

const warnings: ReadonlySet<IssueCode> = new Set([
  'composition-background',
  'frame-rate',
  'layer-timing',
  'effect-edge',
  'effect-master',
  'effect-echo',
  'effect-gradient',
  'effect-approximation',
  'shape-hidden',
]);
