/*
 * Builds the form for changing a password and the page that confirms the change. Both only return
 * a `Page` in the language chosen for the request; checking the passwords is left to whoever
 * receives the form.
 */
import type { FastifyRequest } from 'fastify';
import { markup } from './markup';
import { pageLanguage } from './pageLanguage';
import { queryWith } from './pageQuery';
import type { Page } from './sendPage';
import { problemLine } from './signInPage';
import { type SignInTexts, signInTexts } from './signInTexts';

/**
 * Both are absent when the form is first opened. After a failed attempt they bring back the typed
 * email and the key of the message to show.
 */
interface PasswordForm {
  email?: string | undefined;
  problem?: keyof SignInTexts['problems'];
}

/** Asks for the old password and a new one. */
export function passwordPage(request: FastifyRequest, { email = '', problem }: PasswordForm): Page {
  const texts = signInTexts[pageLanguage(request)];
  // The form posts to its own address with the query kept, so a chosen `lang` survives the
  // attempt. The email is filled in again, the passwords never are. Without a `problem` its line
  // is undefined, which `markup` leaves out.
  const content = markup`
<form method="post" action="${queryWith(request, {})}">
<label>${texts.email}<input name="email" type="email" value="${email}" autocomplete="username" required></label>
<label>${texts.oldPassword}<input name="password" type="password" autocomplete="current-password" required></label>
<label>${texts.newPassword}<input name="newPassword" type="password" autocomplete="new-password" required></label>
<p class="note">${texts.newPasswordNote} ${texts.otherDevicesNote}</p>
${problem && problemLine(texts, problem)}
<button class="main">${texts.changePassword}</button>
</form>`;
  return { title: texts.changePasswordTitle, content, canReopen: true };
}

export function passwordChangedPage(request: FastifyRequest): Page {
  const texts = signInTexts[pageLanguage(request)];
  return { title: texts.passwordChangedTitle, content: markup`<p>${texts.passwordChanged}</p>` };
}
