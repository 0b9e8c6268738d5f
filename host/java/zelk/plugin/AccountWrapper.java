package zelk.plugin;

import java.io.IOException;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.UUID;

/** What the publisher knows of the device. */
public final class AccountWrapper {
    private AccountWrapper() {}

    /** Stays the same on one machine and tells nothing about it. */
    public static String getDeviceId() {
        String machine = System.getProperty("user.name");
        try {
            machine += Files.readString(Path.of("/etc/machine-id"));
        } catch (IOException missing) {
            machine += System.getProperty("user.home");
        }
        return UUID.nameUUIDFromBytes(machine.getBytes(StandardCharsets.UTF_8)).toString();
    }
}
