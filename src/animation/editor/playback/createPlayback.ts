import { adjacentKeyframe, clamp, snapToFrame } from '#animation/document';
import type { Editor } from '../Editor';
import type { PlaybackOperations } from './PlaybackOperations';

export function createPlayback(editor: Editor): PlaybackOperations {
  const { store } = editor;
  const stopAt = (time: number) => store.setState({ playing: false, time });

  return {
    time: {
      now: () => editor.state.time,
      subscribe: (onChange) =>
        store.subscribe((state, before) => {
          if (state.time !== before.time) onChange();
        }),
    },
    togglePlayback: () => store.setState(({ playing }) => ({ playing: !playing })),
    stopPlayback: () => store.setState({ playing: false }),
    playFrom: (time) => store.setState({ playing: true, time }),
    toggleLoop: () => store.setState(({ loop }) => ({ loop: !loop })),
    toggleExpanded: () => store.setState(({ expanded }) => ({ expanded: !expanded })),
    seekTime(time) {
      editor.document.revertPanelEdits();
      const { fps, duration } = editor.state.view;
      stopAt(snapToFrame(time, fps, duration));
    },
    stepFrames(frames) {
      const { time, view } = editor.state;
      stopAt(clamp(Math.round(time * view.fps + frames) / view.fps, 0, view.duration));
    },
    jumpToAdjacentKey(direction, properties) {
      const { view, selectedLayerId, time } = editor.state;
      const found = adjacentKeyframe(view, selectedLayerId, time, direction, properties);
      if (found) store.setState({ playing: false, time: found.time, selectedKeys: [found.ref] });
    },
  };
}
