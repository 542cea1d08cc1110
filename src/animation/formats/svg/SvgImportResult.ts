import type { Composition, Layer } from '#animation/document';

/** What artwork became. The caller adds the layers to the edited composition and the compositions to the project. */
export interface SvgImportResult {
  layers: Layer[];
  compositions: Composition[];
  /** English sentences, none twice. */
  warnings: string[];
}
