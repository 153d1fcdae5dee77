export { NotesEditor } from './NotesEditor';
