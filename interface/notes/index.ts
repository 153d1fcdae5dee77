export { HandNotes } from './HandNotes';
export { NotesEditor } from './NotesEditor';
export { storeNotes } from './storeNotes';
