import type { Editor } from '../../Editor';
import { screenScale } from '../view/screenScale';

/**
 * WebKit merely enlarges what it has drawn of a layer with effects, until the picture is laid out anew. That happens here once a zoom has come
 * to rest, since effects take long to draw. Other browsers draw nothing again for it. The result ends that.
 */
export function sharpenAfterZoom(picture: Element, { store }: Editor): () => void {
  let pause: ReturnType<typeof setTimeout> | undefined;
  const end = store.subscribe((state, before) => {
    if (screenScale(state) === screenScale(before)) return;
    clearTimeout(pause);
    pause = setTimeout(() => layOutAnew(picture.querySelector('svg')), 200);
  });
  return () => {
    end();
    clearTimeout(pause);
  };
}

function layOutAnew(svg: SVGSVGElement | null): void {
  const viewBox = svg?.getAttribute('viewBox');
  if (!svg || !viewBox) return;
  svg.removeAttribute('viewBox');
  svg.setAttribute('viewBox', viewBox);
}
