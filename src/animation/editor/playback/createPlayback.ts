import { type AnimatableProperty, adjacentKeyframe, snapToFrame } from '#animation/document';
import type { TimeSource } from '#animation/timeline';
import { clamp } from '#basics';
import type { Editor } from '../Editor';

export type Playback = ReturnType<typeof createPlayback>;

export function createPlayback(editor: Editor) {
  const { store } = editor;
  const stopAt = (time: number) => store.setState({ playing: false, time });

  return {
    /** The current time for panels that move with it without being drawn again. */
    time: {
      now: () => editor.state.time,
      subscribe: (onChange) =>
        store.subscribe((state, before) => {
          if (state.time !== before.time) onChange();
        }),
    } satisfies TimeSource,
    togglePlayback: () => store.setState(({ playing }) => ({ playing: !playing })),
    stopPlayback: () => store.setState({ playing: false }),
    /** Plays from this time, also when playback was already running. */
    playFrom: (time: number) => store.setState({ playing: true, time }),
    toggleLoop: () => store.setState(({ loop }) => ({ loop: !loop })),
    toggleExpanded: () => store.setState(({ expanded }) => ({ expanded: !expanded })),
    /** Stops playback and shows the frame nearest to this time. */
    seekTime(time: number): void {
      editor.document.revertPanelEdits();
      const { fps, duration } = editor.state.view;
      stopAt(snapToFrame(time, fps, duration));
    },
    /** Negative numbers go back. */
    stepFrames(frames: number): void {
      const { time, view } = editor.state;
      stopAt(clamp(Math.round(time * view.fps + frames) / view.fps, 0, view.duration));
    },
    /** To the nearest key of the selected layer, or of all layers when none is selected. */
    jumpToAdjacentKey(
      direction: 'prev' | 'next',
      properties?: AnimatableProperty | readonly AnimatableProperty[],
    ): void {
      const { view, selectedLayerId, time } = editor.state;
      const found = adjacentKeyframe(view, selectedLayerId, time, direction, properties);
      if (found) store.setState({ playing: false, time: found.time, selectedKeys: [found.ref] });
    },
  };
}
