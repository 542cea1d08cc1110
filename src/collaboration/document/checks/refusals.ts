/** Refuses data of a shared project. The detail says what is wrong with it. */
export function rejectCollaborationInput(detail: string): never {
  throw new Error(`Некорректная операция совместного проекта: ${detail}`);
}

/** A change that no longer fits, because somebody else was faster. It is shown to the user and never merged. */
export class CollaborationConflict extends Error {
  override readonly name = 'CollaborationConflict';
  readonly code = 'COLLABORATION_CONFLICT';
  /** Leads to the change that doesn't fit; empty when no single one does it. */
  readonly path: readonly string[];
  /** Whether both sides changed the very same thing, which is still there. */
  readonly isOverlap: boolean;

  constructor(path: readonly string[] = [], message?: string) {
    super(message ?? 'Элемент изменён другим участником.');
    this.path = path;
    this.isOverlap = message === undefined;
  }
}
