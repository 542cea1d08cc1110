import type { ReactNode } from 'react';
import { createPortal } from 'react-dom';
import { topmostPlace } from '../tooltips/TooltipLayer';
import type { PaletteCommand, PaletteMode } from './PaletteCommand';
import { PaletteSheet } from './PaletteSheet';

interface CommandPaletteProps {
  open: boolean;
  mode?: PaletteMode;
  /** Group by group. */
  commands: readonly PaletteCommand[];
  /** Where to look as well, or instead. */
  adviceFor?: (query: string) => ReactNode;
  /** The palette asks to be closed. */
  onClose(): void;
}

/** Everything that can be done here, to search and to run; also the reference of the shortcuts. It begins anew with each opening and each new mode. */
export function CommandPalette({ open, mode = 'commands', ...sheet }: CommandPaletteProps) {
  if (!open) return null;
  return createPortal(<PaletteSheet key={mode} startMode={mode} {...sheet} />, topmostPlace());
}
