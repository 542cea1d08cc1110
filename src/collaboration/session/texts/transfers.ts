/*
 * Gives English error messages a wording for people in three languages, where most messages share
 * one of two texts.
 */
import type { AreaTexts } from '#platform';

/**
 * Four messages point to this object, so another wording here changes all of them. English is
 * given too, since the keys themselves are too technical to show.
 */
const unreadable = {
  ru: 'Сервер прислал непонятный ответ.',
  en: 'The server’s answer can’t be read.',
  uk: 'Сервер надіслав незрозумілу відповідь.',
};

/**
 * Seven messages share this one, from wrong offsets to a failed integrity check.
 */
const damaged = {
  ru: 'Изображение повредилось по дороге.',
  en: 'A picture was damaged on its way.',
  uk: 'Зображення пошкодилося дорогою.',
};

/** What goes wrong between this device and the server. The sources say more than people need to know. */
export default {
  'Invalid collaboration endpoint': unreadable,
  'Invalid collaboration snapshot': unreadable,
  'Invalid operation revision': unreadable,
  'Invalid non-contiguous operation receipt': unreadable,
  'Invalid shared media metadata': damaged,
  'Invalid media base64': damaged,
  'Invalid media upload offset': damaged,
  'Media upload offset mismatch': damaged,
  'Media upload metadata mismatch': damaged,
  'Media download offset mismatch': damaged,
  'Shared media integrity check failed': damaged,
  'Shared media operation exceeds resource limits': {
    ru: 'В одном изменении слишком много изображений.',
    en: 'There are too many images in one change.',
    uk: 'В одній зміні забагато зображень.',
  },
} satisfies AreaTexts;
