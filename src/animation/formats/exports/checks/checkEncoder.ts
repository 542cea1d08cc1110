import { type AnimationProject, isShownBackground } from '#animation/document';
import { hasNativeMp4 } from '../../video/exportNativeMp4';
import { probeExportSupport } from '../probeExportSupport';
import type { FormatCheck } from './FormatCheck';
import { hidesGround } from './hidesGround';

/** Whether the host shell or this device can make such a file of the project. */
export async function checkEncoder(project: AnimationProject, format: 'gif' | 'mp4' | 'webm'): Promise<FormatCheck> {
  const warnings = isShownBackground(project.background) || hidesGround(project) ? [] : [whiteGround];
  if (format !== 'gif' && Math.max(project.width, project.height) < smallestSide) warnings.push(smallVideo);
  if (format === 'mp4' && hasNativeMp4()) return { canExport: true, facts: [{ text: nativeMp4 }], warnings };
  const { supported, message } = await probeExportSupport(project, format).catch(() => ({
    supported: false,
    message: 'Не удалось проверить локальный кодировщик. Выберите другой формат.',
  }));
  return supported
    ? { canExport: true, facts: [{ text: message }], warnings }
    : { canExport: false, errors: [message] };
}

const nativeMp4 = 'MP4 имеет непрозрачный фон. Кодирование выполняется на устройстве.';

/** White shapes would be lost on it. */
const whiteGround = 'Прозрачный фон станет белым. Если нужен другой, выберите цвет фона композиции.';

/** Players fill the screen with a video, also with one made of a single word of a design. GIFs are often meant to be smaller. */
const smallestSide = 480;
const smallVideo =
  'Видео будет маленьким, а на весь экран — размытым. Если нужно крупнее, введите больший размер в свойствах композиции и отметьте «Уместить слои в новый размер».';
