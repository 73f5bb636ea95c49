package id.ravika.app;

import com.facebook.react.modules.network.OkHttpClientProvider;
import java.io.IOException;
import java.util.concurrent.TimeUnit;
import okhttp3.ConnectionPool;
import okhttp3.MediaType;
import okhttp3.Request;
import okhttp3.RequestBody;
import okio.BufferedSink;

/**
 * What a request carries goes out once. The phone's HTTP client would send it again by itself when a kept connection breaks
 * before the answer: the server would carry out the same sale or payout twice, and nobody here would know.
 */
final class SentOnce extends RequestBody {
  private final RequestBody body;

  private SentOnce(RequestBody body) {
    this.body = body;
  }

  static void install() {
    OkHttpClientProvider.setOkHttpClientFactory(
        () ->
            OkHttpClientProvider.createClientBuilder()
                // many servers hang up after 5 seconds: on such a connection nothing would arrive
                .connectionPool(new ConnectionPool(5, 4, TimeUnit.SECONDS))
                .addInterceptor(
                    chain -> {
                      Request request = chain.request();
                      RequestBody body = request.body();
                      if (body == null) return chain.proceed(request);
                      return chain.proceed(request.newBuilder().method(request.method(), new SentOnce(body)).build());
                    })
                .build());
  }

  @Override
  public boolean isOneShot() {
    return true;
  }

  @Override
  public MediaType contentType() {
    return body.contentType();
  }

  @Override
  public long contentLength() throws IOException {
    return body.contentLength();
  }

  @Override
  public void writeTo(BufferedSink sink) throws IOException {
    body.writeTo(sink);
  }
}
