import { useEffect, useState } from 'react';
import { type EffectLook, scaleEffectPresetParams } from '#animation/document';
import { EffectPreviewThumbnail } from '../effects/catalogue/EffectPreviewThumbnail';

/** A look on a sample that lasts three seconds; at rest, the middle of it. */
export function LookPreview({ look, isPlaying }: { look: EffectLook; isPlaying: boolean }) {
  const [effects] = useState(() => scaleEffectPresetParams(look, { first: 0, middle: 90, last: 180, fps: 60 }));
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
