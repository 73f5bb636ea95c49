declare module 'react-test-renderer' {
  type Renderer = { toJSON: () => object | object[] | null; unmount: () => void };
  export const create: (app: React.ReactElement, options: { unstable_isConcurrent: boolean; createNodeMock: () => object }) => Renderer;
}
