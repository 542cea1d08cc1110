import type { ReactNode } from 'react';

/** One bubble of a menu. */
export interface GooeyAction {
  id: string;
  /** A source text. */
  label: string;
  icon: ReactNode;
  disabled?: boolean;
  onSelect(): void;
}
