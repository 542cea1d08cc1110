import { useLayoutEffect, useState } from 'react';
import { translate } from '#platform';
import { KeyMenu } from '../keys/KeyMenu';
import { TrackArea } from '../rows/TrackArea';
import { TimeToolbar } from '../ruler/TimeToolbar';
import { ContextBar } from './ContextBar';
import { createTimeline } from './createTimeline';
import { RevealToolbar } from './RevealToolbar';
import styles from './TimelinePanel.module.css';
import type { TimelinePanelProps } from './TimelinePanelProps';
import { useInterruptions } from './useInterruptions';
import { TimelineProvider } from './useTimeline';
import { Workspace } from './Workspace';
import { withoutEditing } from './withoutEditing';

/** The layers of a composition along time, with the editors of their properties, keys and effects. */
export function TimelinePanel(props: TimelinePanelProps) {
  const [timeline] = useState(() => createTimeline(withoutEditing(props)));
  // At once, for the components below.
  timeline.core.input = withoutEditing(props);
  useLayoutEffect(timeline.follow);
  useLayoutEffect(() => timeline.start(props.time), [timeline, props.time]);
  useInterruptions(timeline);

  return (
    <TimelineProvider value={timeline}>
      <section aria-label={translate('Таймлайн')} className={styles.panel}>
        <div className={styles.tools}>
          <ContextBar />
          <TimeToolbar />
          <RevealToolbar />
        </div>
        <TrackArea />
        <Workspace />
        <KeyMenu />
      </section>
    </TimelineProvider>
  );
}
