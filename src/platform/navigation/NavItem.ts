import type { CSSProperties, ReactNode } from 'react';
import type { GlyphName } from './GlyphIcon';

/** A page or a tool that a bar leads to. */
export interface NavItem {
  /** Unique within its bar. */
  id: string;
  label: string;
  icon: GlyphName | 'feed';
  disabled?: boolean;
}

/** What every bar gets. Its owner keeps the active item; the bar only tells what was chosen. */
export interface BarProps {
  items: readonly NavItem[];
  activeId: string;
  onSelect(id: string): void;
  /** The bar's name. */
  ariaLabel: string;
  className?: string;
  style?: CSSProperties;
}

export interface DockProps extends BarProps {
  /** Settings that the active tool unfolds above the bar when it is pressed again. */
  expandedContent?: ReactNode;
}
