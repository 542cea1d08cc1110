/*
 * Mounts one timeline and hands it by context to the toolbars, tracks, workspace and key menu,
 * which therefore take no props. The owner enters only here, when the timeline is created.
 */
import { useLayoutEffect, useState } from 'react';
import { translate } from '#platform';
import { KeyMenu } from '../keys/KeyMenu';
import { TrackArea } from '../rows/TrackArea';
import { TimeToolbar } from '../ruler/TimeToolbar';
import { ContextBar } from './ContextBar';
import { createTimeline } from './createTimeline';
import { RevealToolbar } from './RevealToolbar';
import type { TimelineOwner } from './TimelineOwner';
import styles from './TimelinePanel.module.css';
import { useInterruptions } from './useInterruptions';
import { TimelineProvider } from './useTimeline';
import { Workspace } from './Workspace';

/** The layers of a composition along time, with the editors of their properties, keys and effects. */
export function TimelinePanel({ owner }: { owner: TimelineOwner }) {
  // React runs this initializer for the first owner only; a later owner object does not create
  // another timeline.
  const [timeline] = useState(() => createTimeline(owner));
  // What start returns becomes the effect's cleanup, and a layout effect runs before the browser
  // paints.
  useLayoutEffect(() => timeline.start(), [timeline]);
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
