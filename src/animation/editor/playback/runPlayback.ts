import { listen } from '#platform';
import type { Editor } from '../Editor';
import { currentFrameTime } from './currentFrameTime';

/**
 * Moves the time on while the editor plays. The time follows the clock, so frames that the display leaves out don't slow it down. Whoever stops it sees
 * a frame, and not what lies between two of them; and whoever enters a number means the moment that they see. The result ends that.
 */
export function runPlayback(editor: Editor): () => void {
  const { store, services } = editor;
  let cancelFrame: (() => void) | null = null;
  let run = startRun(editor);

  function showFrame(now: number): void {
    const { time, loop, view } = editor.state;
    // Whoever moved the time, or changed where it ends, begins the run anew.
    if (time !== run.shownTime || loop !== run.loop || view.duration !== run.duration) run = startRun(editor);
    const played = run.from + Math.max(0, now - run.startedAt) / 1000;
    const isOver = played >= run.duration && !loop;
    run.shownTime = isOver ? run.duration : played % run.duration;
    cancelFrame = isOver ? null : services.clock.nextFrame(showFrame);
    moveOn(run.shownTime, !isOver);
  }

  function moveOn(time: number, playing: boolean): void {
    store.setState(({ unaskedTime }) => ({ time, unaskedTime: unaskedTime === null ? null : time, playing }));
  }

  const follow = () => {
    if (editor.state.playing === (cancelFrame !== null)) return;
    cancelFrame?.();
    cancelFrame = null;
    if (!editor.state.playing) {
      if (editor.state.time === run.shownTime) moveOn(currentFrameTime(editor.state), false);
      return;
    }
    run = startRun(editor);
    cancelFrame = services.clock.nextFrame(showFrame);
  };
  const endWatch = store.subscribe(follow);
  const endListening = listen(services.events, {
    focusin: ({ target }) => isNumberField(target) && editor.playback.stopPlayback(),
  });
  follow();
  return () => {
    endWatch();
    endListening();
    cancelFrame?.();
  };
}

function isNumberField(target: EventTarget | null): boolean {
  return target instanceof Element && target.matches('[role="spinbutton"], [type="number"]');
}

function startRun({ state, services }: Editor) {
  const { time, loop, view } = state;
  const { duration } = view;
  return { from: time >= duration ? 0 : time, startedAt: services.clock.now(), shownTime: time, loop, duration };
}
