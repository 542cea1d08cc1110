export { starInTheEvening } from './starInTheEvening';
