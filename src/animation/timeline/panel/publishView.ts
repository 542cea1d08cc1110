import type { TimelineViewState } from '../TimelineViewState';
import { sameView } from './sameView';
import type { TimelineCore } from './TimelineCore';

/** Tells the others in a shared project what part of the timeline shows, after every change. The result ends it. */
export function publishView(core: TimelineCore): () => void {
  let told: TimelineViewState | null = null;
  function tell() {
    const { collaboration } = core.input;
    if (!collaboration || collaboration.followView) return;
    const view = viewOf(core);
    if (sameView(view, told)) return;
    told = view;
    collaboration.onViewChange(view);
  }

  tell();
  const stops = [
    core.store.subscribe(tell),
    // Another layer has another property, and whoever stops following has a view of their own again.
    core.owner.shown.subscribe((now, before) => {
      if (now.selected !== before.selected || now.collaboration !== before.collaboration) tell();
    }),
  ];
  core.area?.addEventListener('scroll', tell);
  return () => {
    for (const stop of stops) stop();
    core.area?.removeEventListener('scroll', tell);
  };
}

function viewOf({ store, input, area }: TimelineCore): TimelineViewState {
  const { zoom, centerTime, mode, activeProperties, effect, isCurveOpen } = store.getState();
  return {
    zoom,
    ...(centerTime !== null && { centerTime }),
    scrollTop: area?.scrollTop ?? 0,
    mode,
    property: activeProperties[input.selected ?? ''] ?? 'x',
    ...(effect && { effectId: effect.effectId, effectParameter: effect.parameter }),
    curveOpen: isCurveOpen,
  };
}
