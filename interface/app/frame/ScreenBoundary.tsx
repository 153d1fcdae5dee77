import { Component, type ReactNode } from 'react';
import { FailedScreen } from '../../pieces/FailedScreen';

type Props = { path: string; children: ReactNode };
type State = { isBroken: boolean; path: string };

/** Keeps a screen that breaks from taking the page with it. The next path is drawn again. */
export class ScreenBoundary extends Component<Props, State> {
  override state: State = { isBroken: false, path: this.props.path };

  static getDerivedStateFromError = () => ({ isBroken: true });

  static getDerivedStateFromProps = ({ path }: Props, state: State) =>
    path === state.path ? null : { isBroken: false, path };

  override render() {
    if (!this.state.isBroken) return this.props.children;
    return (
      <FailedScreen title="This screen can't be shown right now" onRetry={() => this.setState({ isBroken: false })} />
    );
  }
}
