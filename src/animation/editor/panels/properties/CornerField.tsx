import { PropertyField } from './PropertyField';
import { usePose } from './usePose';

/** The radius of the corners; those of a box can't be rounder than half its shorter side. */
export function CornerField({ isBox }: { isBox: boolean }) {
  const shorter = usePose(({ width, height }) => Math.min(width, height)) ?? 0;
  return <PropertyField property="cornerRadius" caption="Скругление" min={0} max={isBox ? shorter / 2 : 16_384} />;
}
