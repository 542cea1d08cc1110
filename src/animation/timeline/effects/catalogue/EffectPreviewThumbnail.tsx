import { useEffect, useLayoutEffect, useRef } from 'react';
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

/** What was drawn last for some effects: it is there at once when the list is opened anew, as for another layer. */
const drawn = new WeakMap<LayerEffect[], { picture: HTMLCanvasElement; time: number }>();

/** Drawn once into pixels: the browser would work out an SVG's filters anew each time the list scrolls. */
function Picture({ effects, time = 0 }: EffectPreviewThumbnailProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const draw = (source: CanvasImageSource) => {
    const picture = canvas.current;
    picture?.getContext('2d')?.drawImage(source, 0, 0, width, height);
    if (picture) drawn.set(effects, { picture, time });
  };
  useLayoutEffect(() => {
    const before = drawn.get(effects);
    if (before?.time === time) draw(before.picture);
  });
  useEffect(() => {
    if (drawn.get(effects)?.time === time) return;
    const scene = new Image();
    scene.onload = () => draw(scene);
    scene.src = sampleScene(effects, time);
    return () => {
      scene.onload = null;
    };
  });
  return <canvas ref={canvas} width={width} height={height} />;
}

/** Enough for the cards of a phone, whose pixels are small. */
const width = 300;
const height = 185;
