/*
 * Serves the privacy policy as a page without a form, in the language chosen for the request.
 */
import type { FastifyInstance } from 'fastify';
import { markup } from './markup';
import { pageLanguage } from './pageLanguage';
import { privacyTexts } from './privacyTexts';
import { sendPage } from './sendPage';

/** The page "/privacy", to which the studio's settings lead. */
export function servePrivacyPage(server: FastifyInstance): void {
  server.get('/privacy', (request, reply) => {
    const { title, sections, licenses } = privacyTexts[pageLanguage(request)];
    // The first string of a section is its heading, and the rest are its paragraphs: three strings
    // give one h2 and two p.
    const content = sections.map(
      ([heading, ...paragraphs]) => markup`<h2>${heading}</h2>${paragraphs.map((text) => markup`<p>${text}</p>`)}`,
    );
    return sendPage(request, reply, {
      title,
      content: markup`${content}<a class="note" href="/licenses.txt">${licenses}</a>`,
    });
  });
}
