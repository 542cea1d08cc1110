import type { TextValues } from '#platform';
import type { PreparedVectorPaths } from '../../lottie/PreparedVectorPaths';

/** What is known about a format before the work starts. All texts are source texts. */
export interface FormatCheck {
  /** Nothing stands in the way. */
  canExport: boolean;
  title?: string;
  /** What the file will be like. */
  facts?: FormatFact[];
  errors?: string[];
  warnings?: string[];
  /** Outlines that the vector formats need. */
  prepared?: PreparedVectorPaths;
}

export interface FormatFact {
  text: string;
  values?: TextValues;
}

export interface CheckWork {
  signal: AbortSignal;
  /** Gets the share that is done of a check that takes long. */
  onProgress(share: number): void;
}
