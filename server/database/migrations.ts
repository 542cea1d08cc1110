/** These steps wrote publications anew, each all of them at once. A later step sees to that. */
const later = '';

/**
 * The steps that lead from an empty file to today's tables, in order. A step that people's files have gone through never changes; a new one follows it.
 * All of them are one write, for which the disk has to have room beside the data. So none writes large things anew: it lists them for later, as one of
 * the last does with publications.
 */
export const migrations = [
  `
  CREATE TABLE users (
    id TEXT PRIMARY KEY,
    email TEXT UNIQUE,
    password TEXT,
    username TEXT UNIQUE,
    avatarUrl TEXT,
    displayName TEXT NOT NULL DEFAULT '',
    bio TEXT NOT NULL DEFAULT '',
    telegramChannel TEXT NOT NULL DEFAULT '',
    acceptedTerms TEXT,
    revision INTEGER NOT NULL DEFAULT 0,
    createdAt TEXT NOT NULL
  ) STRICT;

  CREATE TABLE sessions (
    tokenHash TEXT PRIMARY KEY,
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    expiresAt INTEGER NOT NULL
  ) STRICT;
  CREATE INDEX sessionsOfUser ON sessions (userId);

  CREATE TABLE handoffs (
    id TEXT PRIMARY KEY,
    challenge TEXT NOT NULL,
    expiresAt INTEGER NOT NULL,
    userId TEXT REFERENCES users ON DELETE CASCADE,
    isCancelled INTEGER NOT NULL DEFAULT 0
  ) STRICT;

  CREATE TABLE projects (
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    id TEXT NOT NULL,
    version INTEGER NOT NULL,
    project TEXT NOT NULL,
    PRIMARY KEY (userId, id)
  ) STRICT;

  CREATE TABLE designs (
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    id TEXT NOT NULL,
    version INTEGER NOT NULL,
    title TEXT NOT NULL,
    createdAt TEXT NOT NULL,
    updatedAt TEXT NOT NULL,
    bytes BLOB NOT NULL,
    PRIMARY KEY (userId, id)
  ) STRICT;

  CREATE TABLE publications (
    number INTEGER PRIMARY KEY AUTOINCREMENT,
    id TEXT NOT NULL UNIQUE,
    kind TEXT NOT NULL,
    authorId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    sourceId TEXT NOT NULL,
    status TEXT NOT NULL,
    title TEXT NOT NULL,
    description TEXT NOT NULL,
    searchText TEXT NOT NULL,
    details TEXT NOT NULL,
    content TEXT NOT NULL,
    UNIQUE (authorId, kind, sourceId)
  ) STRICT;
  CREATE INDEX publicationsOfKind ON publications (kind, number);

  CREATE TABLE saves (
    publicationId TEXT NOT NULL REFERENCES publications (id) ON DELETE CASCADE,
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    PRIMARY KEY (publicationId, userId)
  ) STRICT, WITHOUT ROWID;
  CREATE INDEX savesOfUser ON saves (userId);

  CREATE TABLE counts (
    publicationId TEXT NOT NULL REFERENCES publications (id) ON DELETE CASCADE,
    action TEXT NOT NULL,
    visitor TEXT NOT NULL,
    userId TEXT REFERENCES users ON DELETE CASCADE,
    PRIMARY KEY (publicationId, action, visitor)
  ) STRICT, WITHOUT ROWID;
  CREATE INDEX countsOfVisitor ON counts (visitor);
  CREATE INDEX countsOfUser ON counts (userId);

  CREATE TABLE reports (
    publicationId TEXT NOT NULL REFERENCES publications (id) ON DELETE CASCADE,
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    reason TEXT NOT NULL,
    PRIMARY KEY (publicationId, userId)
  ) STRICT, WITHOUT ROWID;
  CREATE INDEX reportsOfUser ON reports (userId);

  CREATE TABLE blockedAuthors (
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    authorId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    PRIMARY KEY (userId, authorId)
  ) STRICT, WITHOUT ROWID;
  CREATE INDEX blocksOfAuthor ON blockedAuthors (authorId);
  `,
  // Projects and publications lie compressed, as answers carry them: "packed" makes a gzip file of a text.
  `
  CREATE TABLE packedProjects (
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    id TEXT NOT NULL,
    version INTEGER NOT NULL,
    project BLOB NOT NULL,
    PRIMARY KEY (userId, id)
  ) STRICT;
  INSERT INTO packedProjects SELECT userId, id, version, packed(project) FROM projects ORDER BY rowid;
  DROP TABLE projects;
  ALTER TABLE packedProjects RENAME TO projects;

  ALTER TABLE publications ADD COLUMN byteLength INTEGER NOT NULL DEFAULT 0;
  ALTER TABLE publications ADD COLUMN packedContent BLOB NOT NULL DEFAULT x'';
  UPDATE publications SET byteLength = octet_length(content), packedContent = packed(content);
  ALTER TABLE publications DROP COLUMN content;
  ALTER TABLE publications RENAME COLUMN packedContent TO content;
  `,
  // Shared projects. Each is a snapshot and the operations since. Who wrote something there may be gone, so authors are no references.
  `
  CREATE TABLE rooms (
    id TEXT PRIMARY KEY,
    ownerId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    title TEXT NOT NULL,
    revision INTEGER NOT NULL DEFAULT 0,
    updatedAt TEXT NOT NULL,
    isArchived INTEGER NOT NULL DEFAULT 0
  ) STRICT;
  CREATE INDEX roomsOfOwner ON rooms (ownerId);

  CREATE TABLE roomMembers (
    roomId TEXT NOT NULL REFERENCES rooms ON DELETE CASCADE,
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    role TEXT NOT NULL,
    removedAt INTEGER,
    PRIMARY KEY (roomId, userId)
  ) STRICT;
  CREATE INDEX roomsOfMember ON roomMembers (userId);

  CREATE TABLE roomInvites (
    id TEXT PRIMARY KEY,
    roomId TEXT NOT NULL REFERENCES rooms ON DELETE CASCADE,
    role TEXT NOT NULL,
    tokenHash TEXT NOT NULL UNIQUE,
    createdAt INTEGER NOT NULL,
    expiresAt INTEGER NOT NULL,
    isRevoked INTEGER NOT NULL DEFAULT 0
  ) STRICT;
  CREATE INDEX invitesOfRoom ON roomInvites (roomId);

  CREATE TABLE roomSnapshots (
    roomId TEXT PRIMARY KEY REFERENCES rooms ON DELETE CASCADE,
    revision INTEGER NOT NULL,
    project BLOB NOT NULL
  ) STRICT;

  CREATE TABLE roomOperations (
    roomId TEXT NOT NULL REFERENCES rooms ON DELETE CASCADE,
    revision INTEGER NOT NULL,
    id TEXT NOT NULL,
    authorId TEXT NOT NULL,
    createdAt TEXT NOT NULL,
    label TEXT NOT NULL,
    undoOf TEXT,
    isUndone INTEGER NOT NULL DEFAULT 0,
    changes TEXT,
    PRIMARY KEY (roomId, revision),
    UNIQUE (roomId, id)
  ) STRICT;

  CREATE TABLE roomPictures (
    roomId TEXT NOT NULL REFERENCES rooms ON DELETE CASCADE,
    sha256 TEXT NOT NULL,
    mime TEXT NOT NULL,
    size INTEGER NOT NULL,
    usedAt INTEGER NOT NULL,
    bytes BLOB NOT NULL,
    PRIMARY KEY (roomId, sha256)
  ) STRICT;

  CREATE TABLE pictureUploads (
    roomId TEXT NOT NULL REFERENCES rooms ON DELETE CASCADE,
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    sha256 TEXT NOT NULL,
    mime TEXT NOT NULL,
    size INTEGER NOT NULL,
    startedAt INTEGER NOT NULL,
    PRIMARY KEY (roomId, userId, sha256)
  ) STRICT;
  CREATE INDEX uploadsOfUser ON pictureUploads (userId);

  CREATE TABLE pictureParts (
    roomId TEXT NOT NULL,
    userId TEXT NOT NULL,
    sha256 TEXT NOT NULL,
    start INTEGER NOT NULL,
    bytes BLOB NOT NULL,
    PRIMARY KEY (roomId, userId, sha256, start),
    FOREIGN KEY (roomId, userId, sha256) REFERENCES pictureUploads ON DELETE CASCADE
  ) STRICT;

  CREATE TABLE roomCheckpoints (
    id TEXT PRIMARY KEY,
    roomId TEXT NOT NULL REFERENCES rooms ON DELETE CASCADE,
    name TEXT NOT NULL,
    authorId TEXT NOT NULL,
    createdAt TEXT NOT NULL,
    revision INTEGER NOT NULL,
    pictures TEXT NOT NULL,
    project BLOB NOT NULL
  ) STRICT;
  CREATE INDEX checkpointsOfRoom ON roomCheckpoints (roomId);

  CREATE TABLE roomVariants (
    id TEXT PRIMARY KEY,
    roomId TEXT NOT NULL REFERENCES rooms ON DELETE CASCADE,
    name TEXT NOT NULL,
    authorId TEXT NOT NULL,
    createdAt TEXT NOT NULL,
    scope TEXT NOT NULL,
    version INTEGER NOT NULL DEFAULT 1,
    pictures TEXT NOT NULL,
    savedLayer BLOB NOT NULL
  ) STRICT;
  CREATE INDEX variantsOfRoom ON roomVariants (roomId);

  CREATE TABLE roomTexts (
    id TEXT PRIMARY KEY,
    roomId TEXT NOT NULL REFERENCES rooms ON DELETE CASCADE,
    commentId TEXT REFERENCES roomTexts ON DELETE CASCADE,
    authorId TEXT NOT NULL,
    createdAt TEXT NOT NULL,
    text TEXT NOT NULL,
    anchor TEXT,
    isResolved INTEGER NOT NULL DEFAULT 0,
    isRemoved INTEGER NOT NULL DEFAULT 0
  ) STRICT;
  CREATE INDEX textsOfRoom ON roomTexts (roomId);
  CREATE INDEX repliesOfComment ON roomTexts (commentId);

  CREATE TABLE textReports (
    textId TEXT NOT NULL REFERENCES roomTexts ON DELETE CASCADE,
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    reason TEXT NOT NULL,
    PRIMARY KEY (textId, userId)
  ) STRICT, WITHOUT ROWID;
  CREATE INDEX textReportsOfUser ON textReports (userId);
  `,
  // What the versions of a project were. A device learns from it whether the one that it knows has been replaced.
  `
  CREATE TABLE projectVersions (
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    id TEXT NOT NULL,
    version INTEGER NOT NULL,
    checksum TEXT NOT NULL,
    PRIMARY KEY (userId, id, version)
  ) STRICT, WITHOUT ROWID;
  INSERT INTO projectVersions SELECT userId, id, version, lower(hex(substr(project, -8))) FROM projects;
  CREATE TRIGGER forgetVersions AFTER DELETE ON projects BEGIN
    DELETE FROM projectVersions WHERE userId = old.userId AND id = old.id;
  END;
  `,
  // Reports and rejections outlive what they were about. A correction waits beside the approved state.
  `
  CREATE TABLE lastingReports (
    publicationId TEXT NOT NULL,
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    authorId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    title TEXT NOT NULL,
    reason TEXT NOT NULL,
    PRIMARY KEY (publicationId, userId)
  ) STRICT, WITHOUT ROWID;
  INSERT INTO lastingReports
    SELECT publicationId, userId, authorId, title, reason FROM reports JOIN publications ON id = publicationId;
  DROP TABLE reports;
  ALTER TABLE lastingReports RENAME TO reports;
  CREATE INDEX reportsOfUser ON reports (userId);
  CREATE INDEX reportsOfAuthor ON reports (authorId);

  CREATE TABLE rejections (
    publicationId TEXT NOT NULL,
    state TEXT NOT NULL,
    authorId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    PRIMARY KEY (publicationId, state)
  ) STRICT, WITHOUT ROWID;
  CREATE INDEX rejectionsOfAuthor ON rejections (authorId);
  INSERT INTO rejections SELECT id, '', authorId FROM publications WHERE status = 'rejected';

  CREATE TABLE corrections (
    publicationId TEXT PRIMARY KEY REFERENCES publications (id) ON DELETE CASCADE,
    status TEXT NOT NULL,
    title TEXT NOT NULL,
    description TEXT NOT NULL,
    searchText TEXT NOT NULL,
    details TEXT NOT NULL,
    byteLength INTEGER NOT NULL,
    content BLOB NOT NULL
  ) STRICT;
  `,
  // A deleted project's last version is remembered: one that the server doesn't know at all is one that a backup didn't have yet.
  `
  DROP TRIGGER forgetVersions;
  CREATE TRIGGER forgetVersions AFTER DELETE ON projects BEGIN
    DELETE FROM projectVersions WHERE userId = old.userId AND id = old.id AND version < old.version;
  END;
  `,
  // A copy of a shared project that has ended is marked until its user changes it: they may not know why they have it.
  'ALTER TABLE projects ADD COLUMN wasShared INTEGER NOT NULL DEFAULT 0;',
  // A search reads texts alone, and not each publication from its own place on the disk.
  `
  DROP INDEX publicationsOfKind;
  CREATE INDEX publicationsOfKind ON publications (kind, number, status, authorId, searchText);
  `,
  // What has expired goes with every sign-in, and with each that an app begins.
  `
  CREATE INDEX sessionsByEnd ON sessions (expiresAt);
  CREATE INDEX handoffsByEnd ON handoffs (expiresAt);
  `,
  // Whether the last report of a user that was answered had no reason.
  'ALTER TABLE users ADD COLUMN reportedWrongly INTEGER NOT NULL DEFAULT 0;',
  // The project that a shared one was made from, which its owner keeps. Earlier ones learn theirs when they are read.
  'ALTER TABLE rooms ADD COLUMN projectId TEXT;',
  // The latest version of every design, also of deleted ones: one that the server doesn't know is one that a backup didn't have yet.
  `
  CREATE TABLE knownDesigns (
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    id TEXT NOT NULL,
    version INTEGER NOT NULL,
    PRIMARY KEY (userId, id)
  ) STRICT, WITHOUT ROWID;
  INSERT INTO knownDesigns SELECT userId, id, version FROM designs;
  CREATE TRIGGER rememberDesign AFTER INSERT ON designs BEGIN
    INSERT INTO knownDesigns VALUES (new.userId, new.id, new.version)
      ON CONFLICT DO UPDATE SET version = max(version, excluded.version);
  END;
  `,
  // What a project's versions were that a backup lacked, and the one with which a device brought them back: it replaces them wherever they still are.
  `
  CREATE TABLE lostVersions (
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    id TEXT NOT NULL,
    checksum TEXT NOT NULL,
    version INTEGER NOT NULL,
    PRIMARY KEY (userId, id, checksum)
  ) STRICT, WITHOUT ROWID;
  CREATE TRIGGER forgetLostVersions AFTER DELETE ON projects BEGIN
    DELETE FROM lostVersions WHERE userId = old.userId AND id = old.id;
  END;
  `,
  // What a deleted project was is remembered, too: after a backup came back, other versions may have had the same numbers, and devices still have them.
  `
  DROP TRIGGER forgetLostVersions;
  DROP TRIGGER forgetVersions;
  CREATE TRIGGER forgetVersions AFTER DELETE ON projects BEGIN
    DELETE FROM projectVersions WHERE userId = old.userId AND id = old.id AND version < old.version - 1000;
  END;
  `,
  // When each state of a design was saved, and those that a backup lacked: a version that came from none of them has others' work in it.
  `
  CREATE TABLE designStates (
    userId TEXT NOT NULL REFERENCES users ON DELETE CASCADE,
    id TEXT NOT NULL,
    updatedAt TEXT NOT NULL,
    version INTEGER NOT NULL,
    PRIMARY KEY (userId, id, updatedAt)
  ) STRICT, WITHOUT ROWID;
  INSERT INTO designStates SELECT userId, id, updatedAt, version FROM designs;
  CREATE TRIGGER rememberDesignState AFTER INSERT ON designs BEGIN
    REPLACE INTO designStates VALUES (new.userId, new.id, new.updatedAt, new.version);
    DELETE FROM designStates WHERE userId = new.userId AND id = new.id AND version < new.version - 1000;
  END;
  `,
  // What is remembered of projects and designs has an age, by which the oldest goes where an account has too much of it.
  `
  ALTER TABLE projectVersions ADD COLUMN notedAt INTEGER NOT NULL DEFAULT 0;
  ALTER TABLE lostVersions ADD COLUMN notedAt INTEGER NOT NULL DEFAULT 0;
  ALTER TABLE designStates ADD COLUMN notedAt INTEGER NOT NULL DEFAULT 0;
  ALTER TABLE knownDesigns ADD COLUMN notedAt INTEGER NOT NULL DEFAULT 0;
  CREATE INDEX projectVersionsByAge ON projectVersions (userId, notedAt);
  CREATE INDEX lostVersionsByAge ON lostVersions (userId, notedAt);
  CREATE INDEX designStatesByAge ON designStates (userId, notedAt);
  CREATE INDEX knownDesignsByAge ON knownDesigns (userId, notedAt);
  DROP TRIGGER rememberDesign;
  CREATE TRIGGER rememberDesign AFTER INSERT ON designs BEGIN
    INSERT INTO knownDesigns VALUES (new.userId, new.id, new.version, unixepoch())
      ON CONFLICT DO UPDATE SET version = max(version, excluded.version), notedAt = excluded.notedAt;
  END;
  DROP TRIGGER rememberDesignState;
  CREATE TRIGGER rememberDesignState AFTER INSERT ON designs BEGIN
    REPLACE INTO designStates VALUES (new.userId, new.id, new.updatedAt, new.version, unixepoch());
    DELETE FROM designStates WHERE userId = new.userId AND id = new.id AND version < new.version - 1000;
  END;
  `,
  // Several accounts of one network count as one reporter. Nobody can tell the network from the hash without this key.
  `
  ALTER TABLE reports ADD COLUMN addressHash TEXT;
  CREATE TABLE secrets (name TEXT PRIMARY KEY, secret TEXT NOT NULL) STRICT;
  INSERT INTO secrets VALUES ('addresses', hex(randomblob(32)));
  `,
  // Pictures come ahead of the change that shows them. Until then they count for whoever brought them.
  `
  ALTER TABLE roomPictures ADD COLUMN awaitedFrom TEXT;
  CREATE INDEX awaitedPictures ON roomPictures (awaitedFrom) WHERE awaitedFrom IS NOT NULL;
  `,
  // What many get when a shared project ends lies here once, and counts for the project's owner, until nobody has it unchanged any more.
  `
  CREATE TABLE givenProjects (id INTEGER PRIMARY KEY, ownerId TEXT NOT NULL, project BLOB NOT NULL) STRICT;
  CREATE INDEX givenByOwner ON givenProjects (ownerId);
  ALTER TABLE projects ADD COLUMN givenId INTEGER;
  CREATE INDEX projectsGiven ON projects (givenId) WHERE givenId IS NOT NULL;
  CREATE TRIGGER forgetGivenProject AFTER DELETE ON projects WHEN old.givenId IS NOT NULL BEGIN
    DELETE FROM givenProjects WHERE id = old.givenId AND NOT EXISTS (SELECT 1 FROM projects WHERE givenId = old.givenId);
  END;
  `,
  // What a shared project was before somebody replaced it is kept without being asked for. Only the newest few of these stay.
  `
  ALTER TABLE roomCheckpoints ADD COLUMN isAutomatic INTEGER NOT NULL DEFAULT 0;
  `,
  later,
  later,
  // From time to time a shared project is also kept while people go on with it. These don't count among those that were kept before it was replaced.
  `
  ALTER TABLE roomCheckpoints ADD COLUMN isRegular INTEGER NOT NULL DEFAULT 0;
  `,
  // What people have said in shared projects of others goes with their account; what they have kept there stays, and nobody reads what they called it.
  `
  CREATE TRIGGER forgetWords AFTER DELETE ON users BEGIN
    UPDATE roomTexts SET isRemoved = 1, text = '' WHERE authorId = old.id;
    UPDATE roomCheckpoints SET name = 'Версия без названия' WHERE authorId = old.id AND isAutomatic = 0;
    UPDATE roomVariants SET name = 'Вариант без названия' WHERE authorId = old.id;
  END;
  UPDATE roomTexts SET isRemoved = 1, text = '' WHERE authorId NOT IN (SELECT id FROM users);
  UPDATE roomCheckpoints SET name = 'Версия без названия'
    WHERE authorId NOT IN (SELECT id FROM users) AND isAutomatic = 0;
  UPDATE roomVariants SET name = 'Вариант без названия' WHERE authorId NOT IN (SELECT id FROM users);
  `,
  later,
  // What was reported and withdrawn is known again when its author publishes it anew.
  `
  ALTER TABLE reports ADD COLUMN sourceId TEXT;
  UPDATE reports SET sourceId = (SELECT sourceId FROM publications WHERE id = publicationId);
  `,
  later,
  // What designs look like, for devices that have not opened them. "REPLACE" leaves a picture in its place until the next one comes.
  `
  CREATE TABLE designPictures (
    userId TEXT NOT NULL, id TEXT NOT NULL, bytes BLOB NOT NULL,
    PRIMARY KEY (userId, id)
  ) STRICT;
  CREATE TRIGGER forgetDesignPicture AFTER DELETE ON designs BEGIN
    DELETE FROM designPictures WHERE userId = old.userId AND id = old.id;
  END;
  `,
  // What `createRenewal` does with them.
  `
  CREATE TABLE olderPublications (number INTEGER PRIMARY KEY REFERENCES publications ON DELETE CASCADE) STRICT;
  INSERT INTO olderPublications SELECT number FROM publications;
  `,
  // Removals end all open invitations themselves by now. Whoever was removed before that may still know one.
  `
  UPDATE roomInvites SET isRevoked = 1
    WHERE createdAt <= (SELECT max(removedAt) FROM roomMembers WHERE roomMembers.roomId = roomInvites.roomId);
  `,
  // Searches find an author's works by the name on their cards. When `searchForm` changes, a further step writes `searchName` anew.
  `
  ALTER TABLE users ADD COLUMN searchName TEXT NOT NULL DEFAULT '';
  CREATE TRIGGER renameUser AFTER UPDATE OF displayName, username ON users BEGIN
    UPDATE users SET searchName = searchForm(coalesce(nullif(displayName, ''), '@' || username, '')) WHERE id = new.id;
  END;
  CREATE TRIGGER nameNewUser AFTER INSERT ON users BEGIN
    UPDATE users SET displayName = displayName WHERE id = new.id;
  END;
  UPDATE users SET displayName = displayName;
  `,
];
