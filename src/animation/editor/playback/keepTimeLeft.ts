import { listen } from '#platform';
import type { Editor } from '../Editor';

const storageKey = 'frestovane-animation-time';

/**
 * Whoever loads the page anew, or comes back to one that their phone has ended meanwhile, sees the frame where they were. The result ends that,
 * and the project then begins at its start again.
 */
export function keepTimeLeft(editor: Editor): () => void {
  const { events, isVisible } = editor.services;
  const left = readLeft();
  if (left?.projectId === editor.state.project.id) editor.playback[left.isUnasked ? 'showAt' : 'seekTime'](left.time);

  function keep(): void {
    const { project, compositionId, time, unaskedTime } = editor.state;
    if (compositionId === null) store({ projectId: project.id, time, isUnasked: unaskedTime !== null });
  }

  const endListening = listen(events, { pagehide: keep, visibilitychange: () => isVisible() || keep() });
  return () => {
    endListening();
    store(null);
  };
}

interface TimeLeft {
  projectId: string;
  /** Seconds. */
  time: number;
  /** Only the studio itself had gone there. */
  isUnasked?: boolean;
}

function store(left: TimeLeft | null): void {
  try {
    sessionStorage.setItem(storageKey, JSON.stringify(left));
  } catch {
    // The project then opens at its start.
  }
}

function readLeft(): TimeLeft | null {
  try {
    return JSON.parse(sessionStorage.getItem(storageKey) ?? 'null'); // the studio alone writes there
  } catch {
    return null;
  }
}
