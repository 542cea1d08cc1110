import { useEffect, useState } from 'react';
import { type EffectLook, type LayerEffect, scaleEffectPresetParams } from '#animation/document';
import { EffectPreviewThumbnail } from '../effects/catalogue/EffectPreviewThumbnail';

/** A look on a sample that lasts three seconds; at rest, the middle of it. */
export function LookPreview({ look, isPlaying }: { look: EffectLook; isPlaying: boolean }) {
  const effects = sampleOf(look);
  const [time, setTime] = useState(0);
  useEffect(() => {
    if (!isPlaying) return;
    const start = performance.now();
    setTime(0);
    const ticking = setInterval(() => setTime((performance.now() - start) / 1000), 1000 / 15);
    return () => clearInterval(ticking);
  }, [isPlaying]);
  return <EffectPreviewThumbnail effects={effects} time={isPlaying ? time : 1.5} />;
}

const samples = new WeakMap<EffectLook, LayerEffect[]>();

/** The same ones each time, whose picture is remembered. */
function sampleOf(look: EffectLook): LayerEffect[] {
  const sample = samples.get(look) ?? scaleEffectPresetParams(look, { first: 0, middle: 90, last: 180, fps: 60 });
  samples.set(look, sample);
  return sample;
}
