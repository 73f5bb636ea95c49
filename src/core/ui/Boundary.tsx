import { Component, type ReactNode } from 'react';

type Props = { children: ReactNode; failed: (again: () => void) => ReactNode };

/** What fails to draw in here takes nothing else along: `failed` stands in its place, and can begin it anew. */
export class Boundary extends Component<Props, { failed: boolean }> {
  override state = { failed: false };
  static getDerivedStateFromError = () => ({ failed: true });
  override componentDidCatch(error: Error) {
    console.log('drawing:', error.message);
  }
  override render() {
    return this.state.failed ? this.props.failed(() => this.setState({ failed: false })) : this.props.children;
  }
}
