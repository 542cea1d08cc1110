import { useEffect, useRef } from 'react';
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
export const EffectPreviewThumbnail = remembered(function EffectPreviewThumbnail(shown: EffectPreviewThumbnailProps) {
  const frame = useRef<HTMLSpanElement>(null);
  const isNear = useIsNear(frame);
  return (
    <span ref={frame} className={styles.frame}>
      {isNear && <Picture {...shown} />}
    </span>
  );
});

/** Drawn once into pixels: the browser would work out an SVG's filters anew each time the list scrolls. */
function Picture({ effects, time = 0 }: EffectPreviewThumbnailProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    const picture = new Image();
    picture.onload = () => {
      const context = canvas.current?.getContext('2d');
      context?.drawImage(picture, 0, 0, width, height);
    };
    picture.src = sampleScene(effects, time);
    return () => {
      picture.onload = null;
    };
  }, [effects, time]);
  return <canvas ref={canvas} width={width} height={height} />;
}

/** Enough for the cards of a phone, whose pixels are small. */
const width = 300;
const height = 185;
