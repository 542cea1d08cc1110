/** Outlines that could not be prepared: an operation found no path ("geometry"), or there would be too much of them ("complexity"). */
export class VectorExportPreparationError extends Error {
  override readonly name = 'VectorExportPreparationError';
  readonly code: 'geometry' | 'complexity';

  constructor(code: 'geometry' | 'complexity', message: string) {
    super(message);
    this.code = code;
  }
}
