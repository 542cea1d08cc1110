import { type Keyframe, keyEasingClass, type Track } from '#animation/document';
import { classNames, remembered } from '#platform/ui';
import { useAtTime, useOwner } from '../panel/useTimeline';
import { easingShapes } from './EasingGlyph';
import styles from './KeyMarks.module.css';
import { keyNear } from './keyNear';
import { keysApart } from './keysApart';

interface KeyMarksProps {
  /** The keys in view. */
  keys: Track;
  pixelsPerSecond: number;
  /** The keys of the property that is worked on stand out, and so does the one at the playhead. */
  isActive: boolean;
}

/** How the keys of a track look at rest: all are one path, since hundreds of drawings would slow playback down. */
export const KeyMarks = remembered(function KeyMarks({ keys, pixelsPerSecond, isActive }: KeyMarksProps) {
  const apart = keysApart(
    keys,
    ({ time }) => [time * pixelsPerSecond, 0],
    () => false,
  );
  const marks = apart.map((key) => `M${(key.time * pixelsPerSecond) / scale} 0${easingShapes[keyEasingClass(key)]}`);
  return (
    <>
      {isActive && <KeyHere keys={keys} pixelsPerSecond={pixelsPerSecond} />}
      <svg aria-hidden="true" className={classNames(styles.marks, isActive && styles.active)}>
        <path d={marks.join('')} transform={`scale(${scale})`} strokeLinejoin="round" />
      </svg>
    </>
  );
});

/** The shapes are drawn in a box of 16 pixels and shown in one of 14. */
const scale = 14 / 16;

/** The ground of the key at the playhead. */
function KeyHere({ keys, pixelsPerSecond }: { keys: readonly Keyframe[]; pixelsPerSecond: number }) {
  const fps = useOwner(({ project }) => project.fps);
  const time = useAtTime((now) => keyNear(keys, now, fps)?.time);
  return time === undefined ? null : <i className={styles.here} style={{ left: time * pixelsPerSecond }} />;
}
