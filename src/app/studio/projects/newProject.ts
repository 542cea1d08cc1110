import { z } from 'zod';
import { type AnimationProject, createProject } from '#animation/document';
import { translate } from '../../texts/translate';
import type { TemplateFormat } from '../rooms/ExtensionsRoom';

/** A new empty project as it was chosen. */
export function newProject({ title, transparent, ...size }: ProjectChoices): AnimationProject {
  const background = transparent ? 'transparent' : '#ffffff';
  return { ...createProject(title.trim() || translate('Моя анимация')), ...size, background };
}

/** A new project in one of the formats in which templates are published. */
export function newTemplate(format: TemplateFormat): AnimationProject {
  return newProject({ title: translate('Мой шаблон'), ...projectFormats[format] });
}

/** The formats that most projects have. */
export const projectFormats: Record<TemplateFormat, Omit<ProjectChoices, 'title'>> = {
  sticker: { width: 512, height: 512, duration: 3, fps: 60, transparent: true },
  post: { width: 1080, height: 1080, duration: 5, fps: 30, transparent: false },
  story: { width: 1080, height: 1920, duration: 5, fps: 30, transparent: false },
};

/** Reads the answer of the host shell's sheet. */
export function parseProjectChoices(answer: unknown): ProjectChoices {
  const { data } = projectChoices.safeParse(answer);
  if (!data) throw new Error('Некорректные настройки проекта.');
  return data;
}

/** What people choose for a new project, in the studio's dialog or the host shell's sheet. */
export type ProjectChoices = z.infer<typeof projectChoices>;

const projectChoices = z.object({
  title: z.string().max(100),
  width: z.int().min(16).max(4096),
  height: z.int().min(16).max(4096),
  /** Seconds. */
  duration: z.number().min(0.1).max(60),
  fps: z.literal([24, 30, 60]),
  transparent: z.boolean(),
});
