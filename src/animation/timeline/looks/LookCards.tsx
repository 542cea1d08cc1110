/*
 * Shows looks as cards that apply a look when pressed, each beside a button for its preview. One
 * id in state says which preview runs, so starting one stops another. The mouse and the play
 * button set that id; leaving, a second press or a timer clears it. Applying a look goes straight
 * to `onApply` and leaves the preview as it is.
 */
import { PauseIcon } from '@phosphor-icons/react/dist/csr/Pause';
import { PlayIcon } from '@phosphor-icons/react/dist/csr/Play';
import { useEffect, useState } from 'react';
import type { EffectLook } from '#animation/document';
import { translate } from '#platform';
import { EffectCard } from '../effects/catalogue/EffectCard';
import { effectLabel } from '../effects/catalogue/findInCatalogue';
import panelStyles from '../effects/EffectsPanel.module.css';
import styles from './LookCards.module.css';
import { LookPreview } from './LookPreview';

interface LookCardsProps {
  looks: readonly EffectLook[];
  /**
   * Blocks applying every look; the previews can still be played.
   */
  disabled: boolean;
  /** Whether there is room for the look. */
  fits(look: EffectLook): boolean;
  onApply(look: EffectLook): void;
}

/** Looks as moving pictures, of which one plays at a time: for as long as the mouse is on it, or once. */
export function LookCards({ looks, disabled, fits, onApply }: LookCardsProps) {
  // The id of the look that plays, or null when all are at rest.
  const [playing, setPlaying] = useState<string | null>(null);
  useEffect(() => {
    if (playing === null) return;
    // Ends a play after 3150 ms, whether the mouse or the button began it.
    const end = setTimeout(() => setPlaying(null), playedMs);
    // Without this, the timer of the look played before would cut the next one short.
    return () => clearTimeout(end);
  }, [playing]);
  return (
    <>
      <p className={panelStyles.note}>{translate('Стиль добавляет эффекты с ключами на всю длину слоя.')}</p>
      {!looks.every(fits) && (
        <p className={panelStyles.note}>
          {translate('Освободите место для эффектов или ключей, чтобы добавить недоступные стили.')}
        </p>
      )}
      <div className={panelStyles.cards}>
        {looks.map((look) => {
          const name = translate(look.label);
          // With a mouse, entering the card has already set this, so a press on the play button
          // stops the preview. A touch is ignored by the pointer handlers, so there the press
          // starts it.
          const isPlaying = look.id === playing;
          return (
            <div
              key={look.id}
              className={styles.look}
              onPointerEnter={({ pointerType }) => pointerType === 'mouse' && setPlaying(look.id)}
              onPointerLeave={({ pointerType }) => pointerType === 'mouse' && setPlaying(null)}
            >
              <EffectCard
                name={translate('Применить стиль «{name}»', { name })}
                label={name}
                note={look.steps.map(([type]) => translate(effectLabel(type))).join(' · ')}
                disabled={disabled || !fits(look)}
                onAdd={() => onApply(look)}
              >
                <LookPreview look={look} isPlaying={isPlaying} />
              </EffectCard>
              <button
                type="button"
                className={styles.play}
                aria-label={translate('Предпросмотр стиля «{name}»', { name })}
                aria-pressed={isPlaying}
                onClick={() => setPlaying(isPlaying ? null : look.id)}
              >
                {isPlaying ? <PauseIcon weight="fill" /> : <PlayIcon weight="fill" />}
              </button>
            </div>
          );
        })}
      </div>
    </>
  );
}

/** A little longer than the look moves. */
const playedMs = 3150;
