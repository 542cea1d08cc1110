/*
 * Builds the store first and then one editor object around it, whose parts come from one factory
 * each. The parts work on the same store and reach each other through the editor, as the document
 * does when it shows a notice on the screen. Starting the editor and joining a session are left to
 * the caller.
 */
import { createStore } from 'zustand/vanilla';
import { type AnimatableProperty, type AnimationProject, withKeysInOrder } from '#animation/document';
import { withDuties } from '#platform';
import { createCanvas } from './canvas/createCanvas';
import { createView } from './canvas/view/createView';
import { createClipboard } from './clipboard/createClipboard';
import { joinSession } from './collaboration/joinSession';
import { createCommands } from './commands/createCommands';
import { createDocument } from './document/createDocument';
import type { Editor } from './Editor';
import type { EditorServices } from './EditorServices';
import { createGraph } from './graph/createGraph';
import { createImports } from './imports/createImports';
import { initialState } from './initialState';
import { createKeys } from './keys/createKeys';
import { createLayers } from './layers/createLayers';
import { noOpenEdits } from './OpenEdits';
import { createPlayback } from './playback/createPlayback';
import { createSaving } from './saving/createSaving';
import { createScreen } from './screen/createScreen';
import { startEditor } from './startEditor';
import { createValues } from './values/createValues';

/** The editor of one project. It needs no page itself: everything outside comes as a service. */
export function createEditor(
  services: EditorServices,
  project: AnimationProject,
  isEmbedded = false,
  soleProperty?: AnimatableProperty,
): Editor {
  // The opening project passes through no edit that would put its keys in order, so that happens
  // before the first state exists.
  const store = createStore(() => initialState(withKeysInOrder(project), isEmbedded, soleProperty));
  // First of all listeners, so that nobody takes a point of the last layer for one of this, or one that no longer shows for the layer.
  store.subscribe(({ selectedLayerId, selectedPointIndex, tool }, before) => {
    // Resetting the point calls the listeners again; that second run finds null and stops. A state
    // that sets another layer and a point at once loses the point too, so the layer has to be
    // selected first.
    if (selectedPointIndex !== null && (selectedLayerId !== before.selectedLayerId || tool === 'select'))
      store.setState({ selectedPointIndex: null });
  });
  const editor: Editor = withDuties(
    {
      store,
      services,
      openEdits: { ...noOpenEdits },
      // A getter, so that code which reads `editor.state` after an edit gets the new state. What
      // was destructured from it before stays old.
      get state() {
        return store.getState();
      },
      start: () => startEditor(editor),
      joinSession: (session) => joinSession(editor, session),
    },
    {
      document: createDocument,
      screen: createScreen,
      playback: createPlayback,
      saving: createSaving,
      values: createValues,
      layers: createLayers,
      keys: createKeys,
      graph: createGraph,
      view: createView,
      canvas: createCanvas,
      clipboard: createClipboard,
      imports: createImports,
      commands: createCommands,
    },
  );
  return editor;
}
