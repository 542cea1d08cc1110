import { useLayoutEffect, useRef, useState } from 'react';
import { useEditor } from '../../useEditor';

/**
 * Scrolls to a section when one is asked for, and tells which one stands at the top; another layer shows the same one.
 * An element names its sections in `data-section`.
 */
export function useSections() {
  const { store } = useEditor();
  const wanted = useEditor(({ revealSection }) => revealSection);
  const [content, setContent] = useState<HTMLDivElement | null>(null);
  const [section, setSection] = useState('transform');
  const latest = useRef(section);
  latest.current = section;

  const scrolled = useRef(content);
  useLayoutEffect(() => {
    // It stays at what was asked for, which may be a part of its section.
    if (!wanted && scrolled.current === content) return;
    scrolled.current = content;
    const find = (name: string) => content?.querySelector<HTMLElement>(`[data-section~="${name}"]`);
    // A star whose points are edited is no path yet.
    const target = find(wanted ?? latest.current) ?? find('transform');
    if (!content || !target) return;
    const name = nameOf(target);
    content.scrollTop = name === 'transform' ? 0 : target.offsetTop - 8;
    setSection(name);
    store.setState({ revealSection: null });
  }, [store, wanted, content]);

  function onScroll(): void {
    if (!content) return;
    const { scrollTop, clientHeight, scrollHeight } = content;
    // At the end, the section that was asked for may be too short to reach the top.
    if (scrollTop + clientHeight >= scrollHeight - 1) return;
    const all = [...content.querySelectorAll<HTMLElement>('[data-section]')];
    const top = all.findLast(({ offsetTop }) => offsetTop <= scrollTop + 24);
    if (top) setSection(nameOf(top));
  }
  return { setContent, section, onScroll };
}

function nameOf({ dataset }: HTMLElement): string {
  return dataset.section?.split(' ')[0] ?? '';
}
