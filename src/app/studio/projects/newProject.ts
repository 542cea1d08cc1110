import { z } from 'zod';
import { type AnimationProject, createProject, type ProjectFormat, projectFormats } from '#animation/document';
import { translate } from '#platform';

/** A new empty project as it was chosen. */
export function newProject({ title, transparent, ...size }: ProjectChoices): AnimationProject {
  const background = transparent ? 'transparent' : '#ffffff';
  return { ...createProject(title.trim() || translate('Моя анимация')), ...size, background };
}

/** A new project in one of the formats in which templates are published. */
export function newTemplate(format: ProjectFormat): AnimationProject {
  return newProject({ title: translate('Мой шаблон'), ...projectFormats[format] });
}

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
