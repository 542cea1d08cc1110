import { useHeldAt, useOwner } from '../panel/useTimeline';
import styles from './Playhead.module.css';
import { participantsHere } from './participantsHere';
import { useIsInView } from './useIsInView';

/** Where the others of a shared project are in time, as lines down the tracks in their colours. */
export function ParticipantLines() {
  const collaboration = useOwner((input) => input.collaboration);
  const fps = useOwner(({ project }) => project.fps);
  if (!collaboration) return null;
  return participantsHere(collaboration).map(({ id, color, frame }) => (
    <ParticipantLine key={id} color={color} time={frame / fps} />
  ));
}

function ParticipantLine({ color, time }: { color: string; time: number }) {
  const place = useHeldAt(({ xOf }) => xOf(time));
  return useIsInView(time) && <div ref={place} className={styles.line} style={{ background: color }} />;
}
