import { useRef } from 'react';
import type { LayerEffect } from '#animation/document';
import { remembered, useIsNear } from '#platform/ui';
import styles from './EffectPreviewThumbnail.module.css';
import { sampleScene } from './sampleScene';

interface EffectPreviewThumbnailProps {
  /** The same array as long as the effects are the same. */
  effects: LayerEffect[];
  /** Seconds. */
  time?: number;
}

/** What effects do to a sample picture. It is drawn only near the part of the list that shows. */
export const EffectPreviewThumbnail = remembered(function EffectPreviewThumbnail({
  effects,
  time = 0,
}: EffectPreviewThumbnailProps) {
  const frame = useRef<HTMLSpanElement>(null);
  const isNear = useIsNear(frame);
  return (
    <span ref={frame} className={styles.frame}>
      {isNear && <img src={sampleScene(effects, time)} alt="" draggable={false} />}
    </span>
  );
});
