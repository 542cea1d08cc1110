import { useLayoutEffect, useRef } from 'react';
import type { NavItem } from './NavItem';

/** Calls `onChange` with the index of the item that has become the active one. The first one to be shown is no change. */
export function useActiveChange(items: readonly NavItem[], activeId: string, onChange: (index: number) => void): void {
  const before = useRef(activeId);
  useLayoutEffect(() => {
    if (before.current === activeId) return;
    before.current = activeId;
    const index = items.findIndex(({ id }) => id === activeId);
    if (index >= 0) onChange(index);
  });
}
