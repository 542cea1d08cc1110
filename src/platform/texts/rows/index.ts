/*
 * Adds the rows from `virtual:texts` to the translation table when imported.
 */
import rows from 'virtual:texts';
import { addTexts } from '../translationTable';

// A module body runs once, so repeated imports add nothing.
addTexts(rows);
