import { CardsThreeIcon } from '@phosphor-icons/react/dist/csr/CardsThree';
import { GlyphIcon } from './GlyphIcon';
import type { NavItem } from './NavItem';

interface NavItemIconProps {
  item: NavItem;
  /** Pixels. */
  size?: number;
  filled?: boolean;
}

/** What a bar shows for an item; the feed has no glyph in the font. */
export function NavItemIcon({ item: { icon }, size = 26, filled = false }: NavItemIconProps) {
  if (icon === 'feed') return <CardsThreeIcon size={size} weight={filled ? 'fill' : 'regular'} aria-hidden="true" />;
  return <GlyphIcon name={icon} size={size} filled={filled} />;
}
