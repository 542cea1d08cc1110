export { createTestStudio } from '../studio/testing/createTestStudio';
