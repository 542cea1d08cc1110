import type { Language } from '../preferences/Preferences';

/** The texts of the shown language by their sources. What is the source itself in that language has no entry. */
export const translationTable = new Map<string, string>();

/** What was asked for so far, as it is in the shown language. Many texts are the same in it, and to know that takes a search. */
export const shownTexts = new Map<string, string>();

/** What a folder `texts/` holds: in the built page a way to load each language, elsewhere all of them. */
export type RoomTexts = Record<Language, Texts | (() => Promise<{ default: Texts }>)>;

type Texts = Readonly<Record<string, string>>;

/** Adds a room's texts. Those that must be loaded first show after the next `loadTexts`. */
export function addTexts(room: RoomTexts): void {
  rooms.push(room);
  showTexts(shownLanguage);
}

/** A room that is being imported, complete when it can speak the user's language. */
export async function withTexts<Room>(room: Promise<Room>): Promise<Room> {
  const loaded = await room;
  await completeTexts();
  return loaded;
}

/** Loads what is missing of the shown language. A text that can't be had shows as it stands in the code, which is better than no page. */
export async function completeTexts(): Promise<void> {
  try {
    await loadTexts(shownLanguage);
  } catch (failure) {
    console.warn('Some texts could not be loaded:', failure);
  }
  showTexts(shownLanguage);
}

/** Loads what is missing of a language, also in rooms that come meanwhile. Gives nothing when all of it is there. */
export function loadTexts(language: Language): Promise<void> | undefined {
  const missing = rooms.filter((room) => typeof room[language] === 'function');
  if (!missing.length) return undefined;
  return Promise.all(missing.map((room) => loadRoom(room, language))).then(() => loadTexts(language));
}

async function loadRoom(room: RoomTexts, language: Language): Promise<void> {
  const texts = room[language];
  if (typeof texts === 'function') room[language] = (await texts()).default;
}

/** Makes this the language of all texts, as far as they are loaded. */
export function showTexts(language: Language): void {
  shownLanguage = language;
  translationTable.clear();
  shownTexts.clear();
  for (const { [language]: texts } of rooms)
    if (typeof texts === 'object')
      for (const [source, text] of Object.entries(texts)) translationTable.set(source, text);
  contentNumber++;
}

/** Another number for each content of the table. */
export const tableContent = () => contentNumber;

const rooms: RoomTexts[] = [];
let shownLanguage: Language = 'ru';
let contentNumber = 0;
