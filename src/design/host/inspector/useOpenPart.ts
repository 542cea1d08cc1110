import { useState } from 'react';

/** The parts of the panel that were opened last, by their titles. They stay so, also when nothing is selected in between. */
const opened = new Set<string>();

/** Whether a part of the panel is open, and what opens or closes it. */
export function useOpenPart(title: string): [isOpen: boolean, toggle: () => void] {
  const [isOpen, setOpen] = useState(() => opened.has(title));
  function toggle(): void {
    if (isOpen) opened.delete(title);
    else opened.add(title);
    setOpen(!isOpen);
  }
  return [isOpen, toggle];
}
