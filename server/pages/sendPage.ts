import type { FastifyReply, FastifyRequest } from 'fastify';
import baseStyles from '/src/platform/look/base.css?raw';
import tokens from '/src/platform/look/tokens.css?raw';
import { sourceHash } from '../answers/sourceHash';
import { Markup, markup } from './markup';
import pageStyles from './page.css?raw';
import { pageLanguage, pageLanguages } from './pageLanguage';
import { queryWith } from './pageQuery';

export interface Page {
  title: string;
  content: Markup;
  /** Other origins to which a form of the page may lead. */
  formTargets?: readonly string[];
  /** The `id` of a form that keeps what was typed when the language changes. */
  form?: string;
}

/**
 * Sends one of the server's own pages. They need no script, and nobody can put them into a frame to steal clicks. The one in the answer to a form
 * lets Back lead to its address, where the browser would otherwise ask whether to send the form again.
 */
export function sendPage(request: FastifyRequest, reply: FastifyReply, page: Page): FastifyReply {
  const policy = [
    "default-src 'none'",
    "img-src 'self'",
    `style-src ${styleHash}`,
    `script-src ${sourceHash(forgetForm.text)}`,
    ['form-action', "'self'", ...(page.formTargets ?? [])].join(' '),
    "base-uri 'none'",
    "frame-ancestors 'none'",
  ];
  return reply
    .type('text/html; charset=utf-8')
    .headers({
      'Cache-Control': 'no-store',
      'Content-Security-Policy': policy.join('; '),
      'Referrer-Policy': 'same-origin',
    })
    .send(frame(request, page).text);
}

function frame(request: FastifyRequest, { title, content, form }: Page): Markup {
  const language = pageLanguage(request);
  const languageLinks = Object.entries(pageLanguages).map(([id, name]) => {
    const address = queryWith(request, { lang: id });
    const isCurrent = id === language && current;
    return form
      ? markup`<button form="${form}" role="link" lang="${id}" name="choice" value="turn" formaction="${address}" formnovalidate${isCurrent}>${name}</button>`
      : markup`<a lang="${id}" href="${address}"${isCurrent}>${name}</a>`;
  });
  // The answer to a form can't be asked for again by its address.
  const canReopen = form || request.method === 'GET';
  return markup`<!doctype html>
<html lang="${language}">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<link rel="icon" href="/icon.svg">
<title>${title} · Frestovane</title>
<style>${styles}</style>
${request.method === 'POST' && markup`<script>${forgetForm}</script>`}
</head>
<body>
<header><a href="/">${brandMark}Frestovane</a></header>
<main><h1>${title}</h1>${content}</main>
${canReopen && markup`<footer>${languageLinks}</footer>`}
</body>
</html>`;
}

/** As the studio shows it, in the colour of its text. */
const brandMark = markup`<svg width="32" height="32" viewBox="0 0 40 40" fill="currentColor" aria-hidden="true"><path d="M20 2c2.5 11.7 6.3 15.5 18 18-11.7 2.5-15.5 6.3-18 18-2.5-11.7-6.3-15.5-18-18C13.7 17.5 17.5 13.7 20 2Z"/></svg>`;

/** Marks the link that leads to what is shown already. */
export const current = markup` aria-current="page"`;

// The studio sets an attribute for its dark scheme; a page without script asks the device.
const followingTokens = tokens.replace(
  /:root\[data-color-scheme="dark"\] (\{[^}]*\})/,
  '@media (prefers-color-scheme: dark) { :root $1 }',
);

const styles = new Markup(followingTokens + baseStyles + pageStyles);

const styleHash = sourceHash(styles.text);

const forgetForm = new Markup("history.replaceState(null, '')");
