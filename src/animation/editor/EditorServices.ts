import type { ComponentType } from 'react';
import type { AccountUser } from '#platform';
import type { EditorCallbacks } from './AnimationEditorProps';
import type { EditorSession } from './collaboration/EditorSession';
import type { SharedPanelProps } from './collaboration/SharedPanelProps';
import type { EditorRooms } from './EditorRooms';
import type { ChooserKind } from './imports/chooseFiles';

/** What lies outside the editor: the host's ways to save and leave, and the window's clock and events. Tests give their own. */
export interface EditorServices extends EditorCallbacks {
  user: AccountUser | null;
  rooms: EditorRooms;
  /** What people see around a shared project. */
  SharedPanel?: ComponentType<SharedPanelProps>;
  /** The session of a shared project, while the editor takes part in one. */
  session?: EditorSession;
  clock: EditorClock;
  /** Where the editor's window events are heard and fired. */
  events: EventTarget;
  /** False while the page is hidden. */
  isVisible(): boolean;
  /** Whether the device may end a hidden page without a word, as phones do. */
  endsHiddenPages(): boolean;
  /** Hears of a fault of the program that the editor has put right, so that work goes on. */
  tellFault(fault: Error): void;
  /** Opens the device's dialog for files that go into the project. */
  chooseFiles(kind: ChooserKind): void;
}

interface EditorClock {
  /** Milliseconds that never run backwards. */
  now(): number;
  /** Runs `step` before the next picture is shown, with the clock's reading; the result cancels that. */
  nextFrame(step: (now: number) => void): () => void;
  /** Runs `act` after a pause; the result cancels that. */
  after(ms: number, act: () => void): () => void;
}
