import type { FieldRows } from './FieldRow';
import { times } from './scaling';

const corner = {
  copy: null,
  instances: 'instance',
  scale: null,
  stretches: false,
  layout: null,
  text: null,
  style: null,
  variable: null,
  refers: false,
  stays: 'look',
} as const;
const radius = { ...corner, scale: times, variable: 'FLOAT' } as const;

export const corners = {
  cornerRadius: radius,
  topLeftRadius: radius,
  topRightRadius: radius,
  bottomRightRadius: radius,
  bottomLeftRadius: radius,
  independentCorners: corner,
  cornerSmoothing: corner,
} satisfies Partial<FieldRows>;
