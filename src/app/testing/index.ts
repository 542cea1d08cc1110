export { createTestRooms } from '../studio/testing/createTestRooms';
export { createTestStudio } from '../studio/testing/createTestStudio';
