export { HandNotes } from './HandNotes';
export { NotesEditor, usePreparedNotes } from './NotesEditor';
export { storeNotes } from './storeNotes';
