import { useLayoutEffect, useRef, useState } from 'react';
import { useEditor } from '../../useEditor';

/** Scrolls to a section when one is asked for, and tells which one stands at the top. An element names its sections in `data-section`. */
export function useSections() {
  const { store } = useEditor();
  const wanted = useEditor(({ revealSection }) => revealSection);
  const content = useRef<HTMLDivElement>(null);
  const [section, setSection] = useState('transform');

  useLayoutEffect(() => {
    const target = content.current?.querySelector<HTMLElement>(`[data-section~="${wanted}"]`);
    if (!content.current || !target) return;
    content.current.scrollTop = wanted === 'transform' ? 0 : target.offsetTop - 8;
    setSection(nameOf(target));
    store.setState({ revealSection: null });
  }, [store, wanted]);

  function onScroll(): void {
    if (!content.current) return;
    const { scrollTop, clientHeight, scrollHeight } = content.current;
    // At the end, the section that was asked for may be too short to reach the top.
    if (scrollTop + clientHeight >= scrollHeight - 1) return;
    const all = [...content.current.querySelectorAll<HTMLElement>('[data-section]')];
    const top = all.findLast(({ offsetTop }) => offsetTop <= scrollTop + 24);
    if (top) setSection(nameOf(top));
  }
  return { content, section, onScroll };
}

function nameOf({ dataset }: HTMLElement): string {
  return dataset.section?.split(' ')[0] ?? '';
}
