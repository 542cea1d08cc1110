import type { AnimationProject } from '#animation/document';
import { hasNativeMp4 } from '../../video/exportNativeMp4';
import { probeExportSupport } from '../probeExportSupport';
import type { FormatCheck } from './FormatCheck';

/** Whether the host shell or this device can make such a file of the project. */
export async function checkEncoder(project: AnimationProject, format: 'gif' | 'mp4' | 'webm'): Promise<FormatCheck> {
  if (format === 'mp4' && hasNativeMp4()) return nativeMp4;
  const { supported, message } = await probeExportSupport(project, format).catch(() => ({
    supported: false,
    message: 'Не удалось проверить локальный кодировщик. Выберите другой формат.',
  }));
  return supported ? { canExport: true, facts: [{ text: message }] } : { canExport: false, errors: [message] };
}

const nativeMp4: FormatCheck = {
  canExport: true,
  facts: [{ text: 'MP4 имеет непрозрачный фон. Кодирование выполняется на устройстве.' }],
};
