import type { StoreApi } from 'zustand/vanilla';
import type { AnimationEditorState } from './AnimationEditorState';
import type { Canvas } from './canvas/createCanvas';
import type { View } from './canvas/view/createView';
import type { Clipboard } from './clipboard/createClipboard';
import type { EditorSession } from './collaboration/EditorSession';
import type { Commands } from './commands/createCommands';
import type { EditorDocument } from './document/createDocument';
import type { EditorServices } from './EditorServices';
import type { Graph } from './graph/createGraph';
import type { Imports } from './imports/createImports';
import type { Keys } from './keys/createKeys';
import type { Layers } from './layers/createLayers';
import type { OpenEdits } from './OpenEdits';
import type { Playback } from './playback/createPlayback';
import type { Saving } from './saving/createSaving';
import type { EditorScreen } from './screen/createScreen';
import type { Values } from './values/createValues';

/**
 * The editor of one project, without its screen. Everything that changes the project or what the screen shows goes through here,
 * and `state` is true at every moment, also between two operations of one event. Screens show a slice of it with `useEditor` and
 * call the operations, which stand under the duty they belong to. None needs its object, so each can be handed on as a callback.
 */
export interface Editor {
  readonly state: Readonly<AnimationEditorState>;
  readonly store: StoreApi<AnimationEditorState>;
  readonly services: EditorServices;
  /** What the user's hand holds right now: drags and previews that are not an undo step yet. */
  readonly openEdits: OpenEdits;
  /** Begins to listen to the window and to save. The result ends all of it. */
  start(): () => void;
  /** Takes part in a shared project, which may begin and end while the editor is open. The result ends it. */
  joinSession(session: EditorSession): () => void;

  readonly document: EditorDocument;
  readonly playback: Playback;
  readonly saving: Saving;
  readonly values: Values;
  readonly layers: Layers;
  readonly keys: Keys;
  readonly graph: Graph;
  readonly view: View;
  readonly canvas: Canvas;
  readonly clipboard: Clipboard;
  readonly imports: Imports;
  readonly screen: EditorScreen;
  readonly commands: Commands;
}
