package id.ravika.onceandwhole;

import android.app.Application;
import android.content.Context;
import android.os.SystemClock;
import com.facebook.react.modules.network.OkHttpClientProvider;
import expo.modules.core.interfaces.ApplicationLifecycleListener;
import expo.modules.core.interfaces.Package;
import java.io.IOException;
import java.util.Collections;
import java.util.List;
import java.util.concurrent.TimeUnit;
import java.util.concurrent.atomic.AtomicLong;
import okhttp3.ConnectionPool;
import okhttp3.OkHttpClient;
import okhttp3.Request;
import okhttp3.Response;
import okhttp3.internal.connection.RealConnection;

/**
 * What a request carries goes out once, and its answer comes whole or not at all. The phone's HTTP client would send a request
 * again by itself when a kept connection breaks before the answer: the server would carry out the same sale or payout twice, and
 * nobody here would know. And an answer that breaks off on its way would be taken for the whole one, or for an empty one.
 */
public final class OnceAndWholePackage implements Package {
  @Override
  public List<ApplicationLifecycleListener> createApplicationLifecycleListeners(Context context) {
    return Collections.singletonList(
        new ApplicationLifecycleListener() {
          @Override
          public void onCreate(Application application) {
            OkHttpClientProvider.setOkHttpClientFactory(OnceAndWholePackage::client);
          }
        });
  }

  private static OkHttpClient client() {
    // many servers hang up after 5 seconds: on such a connection nothing would arrive
    ConnectionPool pool = new ConnectionPool(5, 4, TimeUnit.SECONDS);
    AtomicLong sleptBefore = new AtomicLong(slept());
    return OkHttpClientProvider.createClientBuilder()
        .connectionPool(pool)
        .addInterceptor(
            chain -> {
              // the pool's clock stands still while the phone sleeps
              long slept = slept();
              if (slept - sleptBefore.get() > 500) {
                pool.evictAll();
                sleptBefore.set(slept);
              }
              Request request = chain.request();
              if (request.body() != null) {
                request = request.newBuilder().method(request.method(), new SentOnceBody(request.body())).build();
              }
              return whole(chain.proceed(request));
            })
        .addNetworkInterceptor(
            chain -> {
              long began = SystemClock.uptimeMillis();
              try {
                return chain.proceed(chain.request());
              } catch (IOException failed) {
                // requests share a connection, and whatever came next on a dead one would wait in vain, too
                if (SystemClock.uptimeMillis() - began > 5000) leave((RealConnection) chain.connection());
                throw failed;
              }
            })
        .build();
  }

  /** Reads it to its end before anybody gets it. */
  private static Response whole(Response answer) throws IOException {
    try {
      answer.body().source().request(Long.MAX_VALUE);
      return answer;
    } catch (IOException broken) {
      answer.close();
      throw broken;
    }
  }

  private static void leave(RealConnection connection) {
    synchronized (connection) {
      connection.setNoNewExchanges(true);
    }
  }

  /** For how many milliseconds the phone has slept since it was started. */
  private static long slept() {
    return SystemClock.elapsedRealtime() - SystemClock.uptimeMillis();
  }
}
