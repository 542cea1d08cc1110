/*
 * Renders the whole editor in a browser, with rooms that really load and callbacks that do nothing
 * unless the test passes its own `onSave`.
 */
import { render } from 'vitest-browser-react';
import type { AnimationProject } from '#animation/document';
import type { AnimationEditorProps } from '../AnimationEditorProps';
import { AnimationEditor } from '../ui';
import { keyedProject } from './keyedProject';
import { testRooms } from './testRooms';

/** The whole screen, opened as the pages open it. `project()` is what it would save now. */
export async function renderEditor(
  initial: AnimationProject = keyedProject(),
  onSave: AnimationEditorProps['onSave'] = async () => {},
) {
  const snapshotRef: AnimationEditorProps['snapshotRef'] = { current: null };
  const screen = await render(
    <AnimationEditor
      initial={initial}
      user={null}
      rooms={testRooms}
      saving=""
      snapshotRef={snapshotRef}
      onSave={onSave}
      onFlushLocal={async () => {}}
      onClose={() => {}}
      onMakeCollaborative={() => {}}
      onLocalCopy={() => {}}
      onPublish={() => {}}
      onImport={() => {}}
      onImportFigma={() => {}}
      notify={() => {}}
    />,
  );
  // The ref is read at each call, so `project()` follows the edits made since. As long as nothing
  // has been put there, it gives the project that the editor was opened with.
  return { screen, project: () => snapshotRef.current ?? initial };
}
