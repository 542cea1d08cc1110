import { createTimeline, type Timeline } from '#animation/timeline/testing';
import type { Editor } from '../../Editor';
import { timelineOwner } from '../../screen/timeline/timelineOwner';

/** The timeline of the edited composition, made anew for each, as the screen does it. */
export function timelineOf(editor: Editor): Timeline {
  const { compositionId } = editor.state;
  const known = timelines.get(editor);
  if (known?.compositionId === compositionId) return known.timeline;
  known?.end();
  const timeline = createTimeline(timelineOwner(editor, compositionId));
  const end = timeline.start();
  timelines.set(editor, {
    compositionId,
    timeline,
    end() {
      timeline.keyDrag.cancel();
      timeline.barDrag.cancel();
      end();
    },
  });
  return timeline;
}

/** The screen goes, and its timeline with it. */
export function endTimelineOf(editor: Editor): void {
  timelines.get(editor)?.end();
  timelines.delete(editor);
}

const timelines = new WeakMap<Editor, { compositionId: string | null; timeline: Timeline; end(): void }>();
