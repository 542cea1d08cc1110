/*
 * Takes the text of an SVG and gives back one that holds only allowed elements, attributes and
 * styles, or throws an error that can be shown to people. The tree is first brought into a plain
 * form: pictures unpacked, style sheets and markers written into the elements, links made groups,
 * foreign notes dropped. Only then is each element checked, so the checks see what will be
 * written. Embedded pictures are gathered on the way and weighed together with those the design
 * already has.
 */
import { isAllowedSvgAttribute, projectLimits, sanitizeCssDeclarations, sanitizeSvgCss } from '#animation/document';
import { base64ToBytes } from '#basics';
import { validateImageBudget, wrapSvgContent } from '#design/formats';
import { designLimits } from '#design/scene';
import {
  inlineStyleSheets,
  markersAsAttributes,
  pictureFault,
  preservedSvgElements,
  unpackSvgPictures,
  unwrapPictureAddress,
  writeSvgDocument,
} from '#svg';

/** The SVG without anything that runs or loads, as it can come into a design that has these pictures. */
export function sanitizeDesignSvg(text: string, images: Iterable<Uint8Array>): string {
  if (text.length > designLimits.svgCharacters) throw new Error('Выберите SVG до 4 МиБ без внешних ресурсов.');
  const root = parseRoot(text);
  // As many as an animation's frame can have.
  unpackSvgPictures(root, projectLimits.drawnLayers);
  for (const sheet of root.querySelectorAll('style')) {
    // Designs have fonts of their own.
    sheet.textContent = (sheet.textContent ?? '').replace(/@font-face\s*\{[^{}]*\}/gi, '');
    // Tested after the font rules are gone, so a font's web address doesn't refuse the whole
    // drawing, and before the sheets are written into the elements.
    if (loads.test(sheet.textContent)) throw linksOut();
  }
  inlineStyleSheets(root, { areSheetsRead: false });
  markersAsAttributes(root);
  replaceLinks(root);
  removeNotes(root);
  // Listed after links and notes are dealt with: the new groups are checked like the rest, and
  // removed notes don't count towards the limit.
  const elements = [root, ...root.querySelectorAll('*')];
  if (elements.length > designLimits.layers) throw tooMany();
  // A set, so a picture that is used several times counts once.
  const embedded = new Set<string>();
  for (const element of elements) checkElement(element, embedded);
  // Takes what follows the comma of a data address. `flatMap` opens only real arrays, so each
  // `Uint8Array` stays whole, while the empty array drops an address that gives no bytes.
  const pictures = [...embedded].flatMap(
    (address) => base64ToBytes(address.split(',')[1], designLimits.svgCharacters) ?? [],
  );
  validateImageBudget(images, pictures);
  return writeSvgDocument(root);
}

function parseRoot(text: string): Element {
  try {
    const [root, ...others] = wrapSvgContent(text).children;
    if (root?.localName === 'svg' && !others.length) {
      // Without a parent the root has depth 0 in `checkElement`, whatever it was wrapped in.
      root.remove();
      return root;
    }
  } catch (failure) {
    console.warn('An SVG cannot be read:', failure);
  }
  throw new Error('Не удалось прочитать SVG.');
}

const tooMany = () => new Error('В SVG слишком много элементов.');
const isActive = () => new Error('SVG содержит неподдерживаемый активный элемент.');
const linksOut = () => new Error('SVG содержит внешнюю ссылку. Встройте изображение в файл.');

/** What leads to a page is a group like any other here. */
function replaceLinks(root: Element): void {
  // The list is fixed when it is made, so replacing links on the way skips none, not even a link
  // within another.
  for (const link of root.querySelectorAll('a')) {
    // A `g` may not stand within a text, where its letters would not be drawn.
    const tag = link.parentElement?.closest('text') ? 'tspan' : 'g';
    const group = link.ownerDocument.createElementNS(link.namespaceURI, tag);
    for (const { name, value } of link.attributes)
      if (!/^(?:xlink:|href$|target$)/.test(name)) group.setAttribute(name, value);
    group.append(...link.childNodes);
    link.replaceWith(group);
  }
}

/** What drawing programs write for themselves, in words of their own. */
function removeNotes(root: Element): void {
  for (const element of root.querySelectorAll('*'))
    if (element.namespaceURI !== root.namespaceURI || element.localName === 'metadata') element.remove();
}

function checkElement(element: Element, embedded: Set<string>): void {
  // By now it is empty, and only tells that something was there.
  if (!preservedSvgElements.has(element.localName) && element.localName !== 'foreignObject') throw isActive();
  let depth = 0;
  for (let each = element.parentElement; each; each = each.parentElement) depth++;
  if (depth > designLimits.depth) throw tooMany();
  // A copy, because `checkAttribute` removes attributes and the live list would then skip the next
  // one.
  for (const attribute of [...element.attributes]) checkAttribute(element, attribute, embedded);
  if (element.localName !== 'style') return;
  if (leadsOut.test(element.textContent ?? '')) throw linksOut();
  element.textContent = sanitizeSvgCss(element.textContent ?? '');
}

const loads = /@import|https?:|javascript:|file:/i;
/**
 * Stricter than `loads`: a backslash is refused as well, since CSS escapes can spell an address
 * that these words would not match, and so is any at-rule.
 */
const leadsOut = /[\\@]|https?:|javascript:|file:/i;

function checkAttribute(element: Element, { name, value: given }: Attr, embedded: Set<string>): void {
  const value = unwrapPictureAddress(given.trim());
  if (/^on/i.test(name) || name === 'src') throw isActive();
  if (name === 'style') {
    if (leadsOut.test(value)) throw linksOut();
    element.setAttribute(name, sanitizeCssDeclarations(value));
  } else if (!isAllowedSvgAttribute(element.localName, name, value)) {
    if (/image$/i.test(element.localName) && value.startsWith('data:image/')) throw new Error(pictureFault(value));
    if (/(?:^|:)href$/i.test(name) || /url\s*\(/i.test(value))
      throw new Error('SVG содержит неподдерживаемый атрибут или внешний ресурс.');
    // An attribute that isn't allowed but refers to nothing is only dropped; one with a reference
    // has thrown above, as the drawing would lack something without it.
    element.removeAttribute(name);
  } else if (/^(?:xlink:)?href$/.test(name) && value.startsWith('data:image/')) {
    element.setAttribute(name, value);
    embedded.add(value);
  }
}
