/*
 * Places the picture of a design where the canvas is going to draw it. A hook supplies the
 * picture, a layout effect measures the container and turns scene coordinates into CSS pixels, and
 * the image renders only once that position is known.
 */
import { type CSSProperties, useLayoutEffect, useRef, useState } from 'react';
import { fittingView } from '#design/scene';
import { useDesignPicture } from '../designs/useDesignPicture';
import { boardViewport } from './boardViewport';
import styles from './DesignEditorShell.module.css';
import type { DesignPlace } from './placesLeft';

interface OpeningPictureProps {
  id: string;
  scope: string;
  /** Where the user was, and will be again. */
  place?: DesignPlace | undefined;
}

/** What a design looks like, where the canvas will have it. */
export function OpeningPicture({ id, scope, place }: OpeningPictureProps) {
  const picture = useDesignPicture(id, scope);
  const room = useRef<HTMLDivElement>(null);
  const [position, setPosition] = useState<CSSProperties>();
  useLayoutEffect(() => {
    if (!room.current || !picture) return;
    const { x, y } = picture.place ?? { x: 0, y: 0 };
    const whole = { minX: x, minY: y, maxX: x + picture.width, maxY: y + picture.height };
    // The design may have grown since it was pictured.
    const { minX, minY, maxX, maxY } = (!picture.place && place?.pictured) || whole;
    // A remembered view wins; otherwise the whole picture is fitted into the visible part of the
    // board. Scaling comes before panning: with zoom 0.5 and panX 40, a minX of 100 gives a left
    // of 90.
    const { zoom, panX, panY } = place?.view ?? fittingView(boardViewport(room.current), whole);
    setPosition({
      left: minX * zoom + panX,
      top: minY * zoom + panY,
      width: (maxX - minX) * zoom,
      height: (maxY - minY) * zoom,
    });
  }, [picture, place]);
  // A remembered place without a pictured area shows neither the image nor its ground colour.
  const isOfPage = !place || place.pictured;
  return (
    <div ref={room} className={styles.coming} style={isOfPage ? { background: picture?.ground } : {}}>
      {isOfPage && picture && position && <img src={picture.address} alt="" decoding="sync" style={position} />}
    </div>
  );
}
