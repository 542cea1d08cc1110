import { type AnimationProject, hasSlowEffects, hasTangledCorners, paintsTooMuch } from '#animation/document';
import { Refusal } from '../answers/Refusal';
import { drawnSize } from './drawnSize';

/** Whatever plays on the pages of others must not hold them: what takes too long to draw is refused, and its author reads why. That itself takes a while, and many steps. */
export function* refuseSlowProject(project: AnimationProject): Generator<void, void> {
  if (drawnSize(project) > mostDrawn)
    throw new Refusal(400, 'Проект слишком тяжёлый для показа другим. Уберите часть копий вложенных композиций.');
  if (hasSlowEffects(project))
    throw new Refusal(
      400,
      'Эффекты проекта рисуются слишком долго, чтобы показать его другим. Уменьшите их силу или масштаб слоёв либо выключите лишние.',
    );
  if (paintsTooMuch(project))
    throw new Refusal(
      400,
      'Проект показывает сразу слишком много больших изображений, широких линий или цветов в градиентах. Уменьшите их, чтобы он не останавливал страницы других.',
    );
  if (yield* hasTangledCorners(project))
    throw new Refusal(
      400,
      'Скругление запутанных контуров рисуется слишком долго, чтобы показать проект другим. Уберите его или упростите контуры.',
    );
}

/** A small project can unfold into gigabytes, which freeze the page of everybody who sees it. A clip of the largest size may still show eight times. */
const mostDrawn = 64_000_000;
