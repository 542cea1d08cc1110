import { type ReactNode, type RefObject, useState } from 'react';
import { translate } from '#platform';
import { Button } from '#platform/ui';
import { isWide, type TimeAxis } from '../panel/TimeAxis';
import { useOwner, useTimeline } from '../panel/useTimeline';
import { Lines } from './Lines';
import styles from './TrackArea.module.css';
import { linesBetween } from './timelineLines';
import { useLines } from './useLines';
import { useLinesInView } from './useLinesInView';

interface OverviewProps {
  /** What scrolls. */
  area: RefObject<HTMLElement | null>;
  axis: TimeAxis;
  /** What lies over the tracks. */
  children: ReactNode;
}

/** The layers with their properties and keys. */
export function Overview({ area, axis, children }: OverviewProps) {
  const { core } = useTimeline();
  const isNarrow = !isWide(axis.width);
  const isTouch = isNarrow || matchMedia('(pointer: coarse)').matches;
  const lines = useLines(isTouch, isNarrow);
  const { top, bottom } = useLinesInView(area, lines);
  /** The line with the focus stays in the page, or what is typed there would be lost. */
  const [heldLine, setHeldLine] = useState<string>();
  const end = lines.at(-1);
  const readOnly = useOwner((input) => input.readOnly);

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only hears which of its controls has the focus
    <div
      data-lines
      className={styles.lines}
      style={{ height: end && end.top + end.height }}
      onFocus={({ target }) => setHeldLine(target.closest<HTMLElement>('[data-property-line]')?.dataset.propertyLine)}
      onBlur={() => setHeldLine(undefined)}
    >
      <Lines axis={axis} lines={linesBetween(lines, top, bottom, heldLine)} isNarrow={isNarrow} isTouch={isTouch} />
      {!end && (
        <Button kind="quiet" className={styles.add} disabled={readOnly} onClick={() => core.input.onAdd()}>
          {translate('Добавьте первый слой')}
        </Button>
      )}
      {children}
    </div>
  );
}
