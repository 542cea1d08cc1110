/*
 * Renders a timeline panel for a bench and gives back its element with a way to play it by frames.
 * Two stores feed the panel: one holds the time alone and the other everything else, so playing
 * leaves the second untouched. The owner writes time, selected keys and graph changes back to
 * these stores and drops the rest. The caller gets the panel once it has been painted.
 */
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { createStore } from 'zustand/vanilla';
import type { AnimationProject } from '#animation/document';
import { type TimelineOwner, TimelinePanel } from '#animation/timeline/ui';
import { painted } from './painted';

/** A timeline of 1,400 × 500 pixels whose owner lets nothing change but the time, the selected keys and what a graph does to the only layer. */
export async function showTimeline(project: AnimationProject, selected: string) {
  const clock = createStore(() => ({ time: 0 }));
  const shown = createStore<ReturnType<TimelineOwner['shown']['getState']>>(() => ({
    project,
    selected,
    selectedKeys: [],
    layerSelection: null,
    readOnly: false,
    scrollSensitivity: 1,
    keyframeMode: 'ae',
    autoKey: false,
    canPasteKey: false,
  }));
  const owner: TimelineOwner = {
    shown,
    time: { now: () => clock.getState().time, subscribe: clock.subscribe },
    onTime: (time) => clock.setState({ time }),
    onSelect: nothing,
    onSelectKeys: (selectedKeys) => shown.setState({ selectedKeys }),
    onGraphTrackChange(_, property, track) {
      // Starts from the project that was passed in, not from the one shown, so each change
      // replaces the one before.
      const [layer] = project.layers;
      const layers = [{ ...layer, tracks: { ...layer.tracks, [property]: track } }];
      shown.setState({ project: { ...project, layers } });
      return undefined;
    },
    onMoveKeys: nothing,
    onCancelMoveKeys: nothing,
    onKeyframeMode: nothing,
    onToggleKey: nothing,
    onValue: nothing,
    onShapeValue: nothing,
    onToggle: nothing,
    onAdd: nothing,
  };
  const room = document.createElement('div');
  room.style.cssText = 'width: 1400px; height: 500px';
  document.body.prepend(room);
  // Without flushSync, React would render later, and the wait for a paint could end before the
  // panel is there.
  flushSync(() => createRoot(room).render(<TimelinePanel owner={owner} />));
  await painted();

  let frame = 0;
  return {
    room,
    /** Plays by a frame, until it is painted. */
    play() {
      // Ten seconds at 60 frames make 600, so frame 599 is followed by 0.
      frame = (frame + 1) % Math.round(project.duration * project.fps);
      // Divided from the whole frame number, so no rounding errors add up as it plays.
      clock.setState({ time: frame / project.fps });
      return painted();
    },
  };
}

function nothing() {}
