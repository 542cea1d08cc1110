import type { AnimationProject } from '#animation/document';
import { fire } from '#platform';
import type { ProjectOperations, Studio } from '../Studio';
import type { OpenWork } from '../StudioState';

type OpenWorkOperations = Pick<
  ProjectOperations,
  'snapshotRef' | 'flushOpenWork' | 'keepUnsavedWork' | 'replaceOpenWork' | 'closeProject'
>;

/** What the editor shows, and the one way to show something else, in which no edit is lost. */
export function createOpenWork(studio: Studio): OpenWorkOperations {
  const snapshotRef: ProjectOperations['snapshotRef'] = { current: null };
  let saved: AnimationProject | null = null;

  async function flushOpenWork(): Promise<void> {
    commitPendingEdits();
    await studio.state.designFlush?.();
    for (;;) {
      const project = snapshotRef.current;
      if (!project) return;
      await studio.library.saveProjectLocally(project);
      saved = project;
      if (snapshotRef.current === project) return;
    }
  }

  function keepUnsavedWork(): void {
    commitPendingEdits();
    const { openWork } = studio.state;
    if (!openWork || openWork.session || !snapshotRef.current) return;
    studio.services.device
      .keepUnsavedProject(snapshotRef.current, openWork.context.scope)
      .catch((failure) => console.warn('The last edit was not kept:', failure));
  }

  async function replaceOpenWork(next: () => OpenWork | null): Promise<void> {
    for (;;) {
      do await flushOpenWork();
      while (hasUnsavedEdits());
      const session = studio.state.openWork?.session;
      if (!session) break;
      // A closing session takes no more edits, so the editor goes first.
      show(null);
      await session.close();
    }
    show(next());
  }

  function hasUnsavedEdits(): boolean {
    commitPendingEdits();
    return snapshotRef.current !== null && snapshotRef.current !== saved;
  }

  /** Has the open editor and its panels write what is still in the user's hand into `snapshotRef`. */
  function commitPendingEdits(): void {
    fire(studio.services.surroundings.events, 'brindlarc-flush-request');
  }

  function show(openWork: OpenWork | null): void {
    if (openWork === studio.state.openWork) return;
    snapshotRef.current = openWork?.project ?? null;
    studio.store.setState({ openWork });
  }

  return {
    snapshotRef,
    flushOpenWork,
    keepUnsavedWork,
    replaceOpenWork,
    closeProject: (inSameStep) =>
      replaceOpenWork(() => {
        inSameStep?.();
        return null;
      }),
  };
}
