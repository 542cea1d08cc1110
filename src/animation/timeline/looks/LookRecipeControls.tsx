/*
 * Lets somebody choose a transition and its numbers, and hands both to `onApply` with the time of
 * the playhead. Choice and numbers are local state, while the playhead is read from `time`.
 * Whether the last layer's transition ends within the composition decides if the button can be
 * pressed and which note stands below it.
 */
import { useRef, useState } from 'react';
import { translate } from '#platform';
import { Button, NumberField } from '#platform/ui';
import type { TimeSource } from '../panel/TimeSource';
import { useTimeSource } from '../panel/useTimeSource';
import type { RecipeTiming } from './applyLookRecipe';
import styles from './LookRecipeControls.module.css';
import { lookRecipes } from './lookRecipes';
import { RecipeCard } from './RecipeCard';

interface LookRecipeControlsProps {
  /**
   * One frame, `1 / fps`, is the shortest duration and the step of the delay.
   */
  fps: number;
  /** The length of the composition, in seconds. */
  duration: number;
  time: TimeSource;
  /** How many layers would move. */
  count: number;
  /**
   * The timing carries a stagger of 0 for a single layer, whose field for it is hidden.
   */
  onApply(recipeId: string, timing: RecipeTiming): void;
}

/** Short transitions that begin at the playhead, on one layer after the other. */
export function LookRecipeControls({ fps, duration: end, time, count, onApply }: LookRecipeControlsProps) {
  const [recipe, setRecipe] = useState(lookRecipes[0]);
  const [duration, setDuration] = useState(0.6);
  const [stagger, setStagger] = useState(0.08);
  const [strength, setStrength] = useState(1);
  // From the first layer's start to the last one's end: four layers take 0.6 + 3 × 0.08 = 0.84
  // seconds. The maximum keeps an empty selection from shortening it.
  const length = duration + Math.max(0, count - 1) * stagger;
  // The tolerance lets a transition that ends exactly with the composition fit, even if rounding
  // puts the sum a hair beyond it.
  const fits = useTimeSource(time, (start) => start + length <= end + 1e-6);
  // Rounded for the text only; the press reads `time.now()` itself.
  const start = useTimeSource(time, (now) => now.toFixed(2));
  // The note right below the button: scrolling down to it brings the button into view as well.
  const last = useRef<HTMLParagraphElement>(null);
  return (
    <section className={styles.recipes} aria-label={translate('Быстрые переходы')}>
      <h3>
        {translate('Быстрые переходы')} <small>{count}</small>
      </h3>
      <div className={styles.choice}>
        {lookRecipes.map((each) => (
          <RecipeCard
            key={each.id}
            recipe={each}
            isChosen={each === recipe}
            onChoose={() => {
              // The numbers already set stay for the newly chosen transition.
              setRecipe(each);
              // The panel is often lower than all the cards, and a press alone changes no layer.
              last.current?.scrollIntoView({ block: 'nearest' });
            }}
          />
        ))}
      </div>
      <p>{translate(recipe.description)}</p>
      <div className={styles.numbers}>
        <NumberField
          label={translate('Длительность перехода')}
          caption={translate('Длительность, с')}
          min={1 / fps}
          max={end}
          step={0.1}
          value={duration}
          onCommit={setDuration}
        />
        {count > 1 && (
          <NumberField
            label={translate('Задержка между слоями')}
            caption={translate('Задержка, с')}
            min={0}
            max={end}
            step={1 / fps}
            value={stagger}
            onCommit={setStagger}
          />
        )}
        <NumberField
          label={translate('Сила перехода')}
          caption={translate('Сила')}
          min={0.1}
          max={2}
          step={0.1}
          value={strength}
          onCommit={setStrength}
        />
      </div>
      <p>{translate('Начало: {v0} с · порядок слоёв снизу вверх', { v0: start })}</p>
      <Button
        kind="main"
        disabled={!count || !fits}
        onClick={() => onApply(recipe.id, { start: time.now(), duration, strength, stagger: count > 1 ? stagger : 0 })}
      >
        {translate('Создать ключи перехода')}
      </Button>
      <p ref={last}>
        {translate(
          fits
            ? 'Ключи внутри интервала будут заменены. Остальные дорожки сохранятся.'
            : 'Переход не помещается. Уменьшите длительность или сдвиньте курсор.',
        )}
      </p>
    </section>
  );
}
