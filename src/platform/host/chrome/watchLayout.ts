/**
 * Calls `onChange`, at most once per display frame, after one of the elements or the window changed its size, after anything scrolled
 * or came to the end of its motion, and after those changes of the page's tree that `mutations` names. The result ends that.
 */
export function watchLayout(elements: Element[], onChange: () => void, mutations?: MutationObserverInit): () => void {
  let frame = 0;
  function schedule() {
    frame ||= requestAnimationFrame(() => {
      frame = 0;
      onChange();
    });
  }
  const sizes = new ResizeObserver(schedule);
  for (const element of elements) sizes.observe(element);
  const tree = new MutationObserver(schedule);
  if (mutations) tree.observe(document.body, mutations);
  const listening = new AbortController();
  for (const target of [window, window.visualViewport])
    for (const event of ['resize', 'scroll', 'transitionend', 'animationend'])
      target?.addEventListener(event, schedule, { capture: true, passive: true, signal: listening.signal });
  return () => {
    cancelAnimationFrame(frame);
    sizes.disconnect();
    tree.disconnect();
    listening.abort();
  };
}
