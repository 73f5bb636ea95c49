import http from 'node:http';
import net from 'node:net';

import type { Upgrade } from './office';

/** Hands a request without a body on to another port of this machine. */
export const passOn =
  (port: number): http.RequestListener =>
  ({ url, method, headers }, response) => {
    http
      .request({ port, path: url, method, headers }, (answer) => {
        response.writeHead(answer.statusCode ?? 502, answer.headers);
        answer.pipe(response);
      })
      // it may still be starting: the page asks again by itself
      .on('error', () => response.writeHead(503, { refresh: '1' }).end('The app is being built ...'))
      .end();
  };

/** The same for a connection that stays open. */
export const passOnSocket =
  (port: number): Upgrade =>
  ({ method, url, rawHeaders }, socket, head) => {
    const onward = net.connect(port, 'localhost', () => {
      const lines = rawHeaders.flatMap((name, at) => (at % 2 ? [] : `${name}: ${rawHeaders[at + 1]}`));
      onward.write([`${method} ${url} HTTP/1.1`, ...lines, '', ''].join('\r\n'));
      onward.write(head);
      onward.pipe(socket).pipe(onward);
    });
    onward.on('error', () => socket.destroy());
    socket.on('error', () => onward.destroy());
  };
