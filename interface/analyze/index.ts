export { Analyze } from './Analyze';
export { AnalyzeTitleBar } from './AnalyzeTitleBar';
export { NLInputPage } from './NLInputPage';
