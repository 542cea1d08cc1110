/*
 * Builds the pages of the sign-in as values that sendPage then puts into its frame: the form, the
 * question whether to pass a sign-in on to an app, and the outcome of that. They hold no state:
 * texts follow the language of the request, and form addresses are made from its query. The
 * buttons tell the POST handler what to do by the value of "choice", so these values have to match
 * the ones it compares.
 */
import type { FastifyRequest } from 'fastify';
import { type Markup, markup } from './markup';
import { pageLanguage } from './pageLanguage';
import { queryWith } from './pageQuery';
import { current, type Page } from './sendPage';
import { type SignInTexts, signInTexts } from './signInTexts';

export interface SignInForm {
  isNewAccount: boolean;
  /** The form completes the sign-in of an app. */
  isForApp: boolean;
  email?: string;
  name?: string;
  /**
   * One of the keys of the texts, so each problem has words to show. Undefined while nothing has
   * gone wrong.
   */
  problem?: keyof SignInTexts['problems'];
}

/** Asks for e-mail and password, of an old account or a new one. */
export function signInPage(request: FastifyRequest, form: SignInForm): Page {
  const { isNewAccount, isForApp, email = '', name = '', problem } = form;
  const language = pageLanguage(request);
  const texts = signInTexts[language];
  const title = isNewAccount ? texts.signUpTitle : texts.signInTitle;
  // Links would forget what was typed. They stand last, because the Enter key presses the first button.
  const tab = (mode: string, text: string, isCurrent: boolean) =>
    markup`<button role="link" name="choice" value="turn" formaction="${queryWith(request, { mode })}" formnovalidate${isCurrent && current}>${text}</button>`;
  // The password is never filled in again. The cursor starts in the e-mail field if that is empty,
  // otherwise in the password. The main button has no name and so sends no "choice", which lets
  // the handler go on to check the password.
  const content = markup`
<form id="${formId}" method="post" action="${queryWith(request, {})}">
${isForApp && markup`<p>${texts.appWarning}</p>`}
<label>${texts.email}<input name="email" type="email" value="${email}" autocomplete="username" required${!email && focused}${emailProblems.has(problem) && refused}></label>
<label>${texts.password}<input name="password" type="password" autocomplete="${isNewAccount ? 'new' : 'current'}-password" required${Boolean(email) && focused}${passwordProblems.has(problem) && refused}></label>
${
  isNewAccount &&
  markup`<p class="note">${texts.newPasswordNote}</p>
<label>${texts.name}<input name="name" value="${name}" maxlength="64" autocomplete="nickname"></label>
<p class="note">${texts.nameNote}</p>`
}
${!isNewAccount && Boolean(name) && markup`<input type="hidden" name="name" value="${name}">`}
${problem && markup`<p id="problem" class="error" role="alert">${errorIcon}${texts.problems[problem]}</p>`}
<button class="main">${isNewAccount ? texts.signUp : texts.signIn}</button>
${isNewAccount && markup`<a class="note" href="/privacy?lang=${language}" target="_blank">${texts.privacy}</a>`}
${isForApp && cancelButton(texts)}
<nav>${tab('sign-in', texts.signIn, !isNewAccount)}${tab('sign-up', texts.signUp, isNewAccount)}</nav>
</form>`;
  // With the id, the language buttons in the footer can send this form though they stand outside
  // it, and what was typed survives.
  return { title: isForApp ? texts.appTitle : title, content, form: formId };
}

/** Lets somebody who is signed in here pass that on to the app. Nobody may be led past this question. */
export function confirmPage(request: FastifyRequest, name: string): Page {
  const texts = signInTexts[pageLanguage(request)];
  // The link to another account sets a mode, and with a mode the GET handler shows the form
  // instead of this question again.
  const content = markup`
<form method="post" action="${queryWith(request, {})}">
<p>${texts.appWarning}</p>
<p>${texts.signedInAs} <b>${name}</b>. <a href="${queryWith(request, { mode: 'sign-in' })}">${texts.otherAccount}</a></p>
<button class="main" name="choice" value="confirm">${texts.confirm}</button>
${cancelButton(texts)}
</form>`;
  return { title: texts.appTitle, content };
}

/** Says how the sign-in of an app ended. */
export function outcomePage(request: FastifyRequest, outcome: 'done' | 'cancelled' | 'expired'): Page {
  const texts = signInTexts[pageLanguage(request)];
  // The outcome picks both texts by name: "done" takes doneTitle and done.
  return { title: texts[`${outcome}Title`], content: markup`<p>${texts[outcome]}</p>` };
}

/**
 * Stands both on the form and in the Page, where the footer's buttons refer to it.
 */
const formId = 'sign-in';

const errorIcon = markup`<svg viewBox="0 0 256 256" aria-hidden="true"><path d="M128,24A104,104,0,1,0,232,128,104.11,104.11,0,0,0,128,24Zm-8,56a8,8,0,0,1,16,0v56a8,8,0,0,1-16,0Zm8,104a12,12,0,1,1,12-12A12,12,0,0,1,128,184Z"/></svg>`;

/**
 * Begins with a space because it is put right behind another attribute.
 */
const focused = markup` autofocus`;

/** The field that has to be mended, and why. */
const refused = markup` aria-invalid="true" aria-describedby="problem"`;

/**
 * Problems in neither set, such as tooManyTries, mark no field and show only the message. So does
 * undefined, which means no problem.
 */
const emailProblems: ReadonlySet<SignInForm['problem']> = new Set(['badEmail', 'emailTaken'] as const);
const passwordProblems: ReadonlySet<SignInForm['problem']> = new Set([
  'shortPassword',
  'longPassword',
  'wrongPassword',
] as const);

/**
 * Skips the browser's validation, because the required fields may still be empty when somebody
 * cancels.
 */
function cancelButton(texts: SignInTexts): Markup {
  return markup`<button name="choice" value="cancel" formnovalidate>${texts.cancel}</button>`;
}
