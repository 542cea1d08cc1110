import { EditorNav } from './EditorNav';
import { FloatingNav } from './FloatingNav';
import type { DockProps } from './NavItem';

interface NavigationBarProps extends DockProps {
  /** "editor" is the dock of the editor's tools; anything else leads from page to page. */
  variant?: string;
}

/** The floating row of icons that switches pages or tools. */
export function NavigationBar({ variant, ...props }: NavigationBarProps) {
  return variant === 'editor' ? <EditorNav {...props} /> : <FloatingNav {...props} />;
}
