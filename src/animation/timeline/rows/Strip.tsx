import type { ComponentProps } from 'react';
import { useHeldAt } from '../panel/useTimeline';

interface StripProps extends ComponentProps<'div'> {
  /** The length of all its time, in pixels. */
  length?: number;
}

/** A piece of the time axis that slides under the playhead; its left edge is the time 0. */
export function Strip({ length, style, ...rest }: StripProps) {
  return <div ref={useHeldAt(startOfTime)} style={{ ...style, width: length }} {...rest} />;
}

const startOfTime = ({ xOf }: { xOf(time: number): number }) => xOf(0);
