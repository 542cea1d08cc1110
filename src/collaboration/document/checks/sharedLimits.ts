import { projectLimits } from '#animation/document';

/** How much JSON something may be. */
export interface JsonBudget {
  /** The size of the text, estimated. */
  readonly bytes: number;
  readonly values: number;
  readonly levels: number;
  /** Whether pictures count only as the references that travel in their place. */
  readonly hasReferences?: boolean;
}

/** More than the deepest artwork has, wherever it lies: a layer lies deeper in an operation than in its project. */
const levels = 160;

/** What fits into a project has to fit through every step of its way to the others. The pages and the server ask here. */
export const sharedLimits = {
  /** The exact size of a whole project is checked beside this. */
  project: { bytes: projectLimits.bytes * 1.25, values: 1_000_000, levels },
  /** One step can change a whole project, and brings each value as it was and as it became. */
  operation: { bytes: 24_000_000, values: 3_000_000, levels, hasReferences: true },
  /** Letters, and bytes, of one message: an operation and what goes with it. */
  message: 24 * 1024 * 1024,
  /** Different pictures of one project. */
  pictures: 512,
} as const satisfies Record<string, JsonBudget | number>;
