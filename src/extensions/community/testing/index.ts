export { type StubServer, stubServer } from './stubServer';
