/*
 * Draws a button that chooses a transition and shows it on a sample shape. The preview's keys come
 * from `applyLookRecipe`, the same function that is meant for real layers.
 */
import { useState } from 'react';
import { ProjectPreview } from '#animation/document/ui';
import { translate } from '#platform';
import { useReducedMotion } from '#platform/ui';
import { sampleProject, sampleShape, stillAt } from '../effects/catalogue/sampleProject';
import { applyLookRecipe } from './applyLookRecipe';
import type { LookRecipe } from './LookRecipe';
import styles from './RecipeCard.module.css';

interface RecipeCardProps {
  recipe: LookRecipe;
  isChosen: boolean;
  onChoose(): void;
}

/** A transition, shown on a small card. */
export function RecipeCard({ recipe, isChosen, onChoose }: RecipeCardProps) {
  // Whoever wants less motion sees the moment 0.75, a sixth of the way from 0.6 to 1.5.
  const isStill = useReducedMotion();
  // Made once per mounted card; the list keys its cards by recipe id, so none is reused for
  // another recipe.
  const [moving] = useState(() =>
    applyLookRecipe(sampleProject, [sampleShape.id], recipe.id, { start: 0.6, duration: 0.9 }),
  );
  return (
    <button type="button" className={styles.card} aria-pressed={isChosen} onClick={onChoose}>
      <ProjectPreview
        project={isStill ? stillAt(moving, 0.75) : moving}
        animate={!isStill}
        className={styles.preview}
      />
      {translate(recipe.label)}
    </button>
  );
}
