export { HandLibraryRoute } from './HandLibraryRoute';
