import {
  type AnimatableProperty,
  adjacentKeyframe,
  type EffectKeyRef,
  snapToFrame,
  trackOfKey,
} from '#animation/document';
import { keysBeside, type TimeSource } from '#animation/timeline';
import { clamp } from '#basics';
import type { Editor } from '../Editor';

export type Playback = ReturnType<typeof createPlayback>;

export function createPlayback(editor: Editor) {
  const { store } = editor;
  const stopAt = (time: number) => store.setState({ playing: false, time });
  store.subscribe(({ time, unaskedTime }) => {
    if (unaskedTime !== null && unaskedTime !== time) store.setState({ unaskedTime: null });
  });

  function keyBeside(ref: EffectKeyRef, direction: 'prev' | 'next') {
    const { view, time } = editor.state;
    const layer = view.layers.find(({ id }) => id === ref.layerId);
    const [previous, next] = keysBeside(layer && trackOfKey(layer, ref), time, view.fps);
    const key = direction === 'next' ? next : previous;
    return key && { time: key.time, ref: { ...ref, id: key.id } };
  }

  return {
    /** The current time for panels that move with it without being drawn again. */
    time: {
      now: () => editor.state.time,
      subscribe: (onChange) =>
        store.subscribe((state, before) => {
          if (state.time !== before.time) onChange();
        }),
    } satisfies TimeSource,
    togglePlayback: () =>
      store.setState(({ playing, unaskedTime }) => ({ playing: !playing, unaskedTime: playing ? unaskedTime : null })),
    stopPlayback: () => store.setState({ playing: false }),
    /** Plays what was just set in motion from this time, also when playback was already running. */
    playFrom: (time: number) => store.setState({ playing: true, time, unaskedTime: time }),
    /** Stops at a time at which something new can be seen. */
    showAt(time: number): void {
      editor.playback.seekTime(time);
      store.setState((state) => ({ unaskedTime: state.time }));
    },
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
    /** To the nearest key of the selected layer, or of all layers when none is selected. From an effect's key it goes on among the keys of the same parameter. */
    jumpToAdjacentKey(
      direction: 'prev' | 'next',
      properties?: AnimatableProperty | readonly AnimatableProperty[],
    ): void {
      const { view, selectedLayerId, selectedKeys, time } = editor.state;
      const chosen = properties ? undefined : selectedKeys.at(-1);
      const found =
        chosen?.effectId === undefined
          ? adjacentKeyframe(view, selectedLayerId, time, direction, properties)
          : keyBeside(chosen, direction);
      if (found) store.setState({ playing: false, time: found.time, selectedKeys: [found.ref] });
    },
  };
}
