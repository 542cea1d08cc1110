/*
 * Draws one motion of the catalogue as a button with a preview. The preset is put on the sample
 * shape, and the resulting project plays in the card, or stands at 0.3 seconds for people who ask
 * for less motion. The card changes no project itself: a click only calls onApply.
 */
import { useState } from 'react';
import { type AnimationProject, applyMotionPreset, type MotionPreset } from '#animation/document';
import { ProjectPreview } from '#animation/document/ui';
import { translate } from '#platform';
import { useReducedMotion } from '#platform/ui';
import { propertyLabel } from '../../properties/propertyLabels';
import styles from './MotionCard.module.css';
import { sampleProject, sampleShape, stillAt } from './sampleProject';

interface MotionCardProps {
  preset: MotionPreset;
  disabled: boolean;
  onApply(): void;
}

/** A motion, shown by a shape that moves like that. */
export function MotionCard({ preset, disabled, onApply }: MotionCardProps) {
  const isStill = useReducedMotion();
  // Worked out once, when the card is mounted. Another preset needs another card, which is why the
  // list keys cards by preset id.
  const [moving] = useState(() => sampleMotion(preset.id));
  const description = translate(preset.description);
  // False outside the category "motion", and then both the small text and the second half of the
  // description are left out.
  const replaced =
    preset.category === 'motion' &&
    `${translate('Заменит ваши ключи:')} ${preset.properties.map(propertyLabel).join(', ')}.`;
  return (
    <button
      type="button"
      className={styles.card}
      aria-label={translate('Применить движение: {v0}', { v0: translate(preset.name) })}
      aria-description={replaced ? `${description} ${replaced}` : description}
      disabled={disabled}
      onClick={onApply}
    >
      <ProjectPreview project={isStill ? stillAt(moving, 0.3) : moving} animate={!isStill} className={styles.preview} />
      <span aria-hidden="true" className={styles.texts}>
        <strong>{translate(preset.name)}</strong>
        {description}
        {replaced && <small>{replaced}</small>}
      </span>
    </button>
  );
}

/**
 * The spread makes a new project, so the sample that all cards share stays as it is.
 */
function sampleMotion(presetId: string): AnimationProject {
  return { ...sampleProject, layers: [applyMotionPreset(sampleShape, presetId, sampleProject.duration)] };
}
