/*
 * Draws one coloured dot for each participant it is given, named for screen readers. The tooltip
 * also names the property being edited, when there is one.
 */
import { translate } from '#platform';
import type { TimelineParticipant } from '../panel/TimelineOwner';
import { propertyLabel } from '../properties/propertyLabels';
import styles from './ParticipantDots.module.css';

/** Who else works on a layer. */
export function ParticipantDots({ participants = [] }: { participants?: readonly TimelineParticipant[] | undefined }) {
  // Without participants the default empty array renders nothing, so callers need not check.
  return participants.map(({ id, name, color, property }) => (
    <span
      key={id}
      role="img"
      className={styles.dot}
      style={{ background: color }}
      aria-label={translate('Редактирует {name}', { name })}
      data-tooltip={`${translate('Редактирует {name}', { name })}${property ? ` · ${propertyLabel(property)}` : ''}`}
    />
  ));
}
