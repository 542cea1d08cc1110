/** One thing that the import found: an error forbids importing the composition, a warning tells what comes over only nearly. */
export interface AepImportIssue {
  /** The interface has a label for each. */
  code: string;
  /** For the report file; the import's own words are Russian, the reader's English. */
  message: string;
  severity: 'error' | 'warning';
  /** Identifiers of the After Effects project. */
  compositionId?: number;
  layerId?: number;
  /** Mostly the match name of a property. */
  property?: string;
  compositionName?: string;
  layerName?: string;
}
