import type { FastifyRequest } from 'fastify';
import { pageQuery } from './pageQuery';

export type PageLanguage = keyof typeof pageLanguages;

/** The languages of the server's own pages, under their own names. */
export const pageLanguages = { ru: 'Русский', en: 'English', uk: 'Українська' };

/** The language that the address asks for, else the browser's first one that we speak. */
export function pageLanguage(request: FastifyRequest): PageLanguage {
  const spoken = (request.headers['accept-language'] ?? '').split(',').map((part) => part.trim().slice(0, 2));
  return [pageQuery(request).lang ?? '', ...spoken].find(isPageLanguage) ?? 'ru';
}

function isPageLanguage(text: string): text is PageLanguage {
  return Object.hasOwn(pageLanguages, text);
}
